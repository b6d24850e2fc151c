/** "" where the name is only the code once more. */
export function securityNameOf({ code, name = '' }: { code: string; name?: string }): string {
  const known = name.trim();
  return known.toUpperCase() === code.trim().toUpperCase() ? '' : known;
}
