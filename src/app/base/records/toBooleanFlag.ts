/** Services and hosts write yes and no in many forms; whatever isn't a clear yes is a no. */
export function toBooleanFlag(value: unknown): boolean {
  if (typeof value === 'string') return /^(true|1|y|yes)$/i.test(value.trim());
  return value === true || value === 1;
}
