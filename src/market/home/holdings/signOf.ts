/** Which way a formatted number points, such as "+1.20%" or "-3,456.00". */
export function signOf(text: string): 'up' | 'down' | 'flat' {
  const number = Number.parseFloat(text.replace(/[^\d.+-]/g, ''));
  if (number > 0) return 'up';
  return number < 0 ? 'down' : 'flat';
}
