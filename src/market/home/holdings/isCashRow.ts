/** The money in a portfolio is listed under the code of its currency. */
export function isCashRow({ code }: { code: string }, currency: string): boolean {
  const money = currency.trim().toUpperCase();
  return money !== '' && code.trim().toUpperCase() === money;
}
