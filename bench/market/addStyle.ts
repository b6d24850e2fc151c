/** The comparison builds a style sheet as a module with its text. */
export function addStyle(sheet: object): void {
  const [text] = Object.values(sheet) as string[];
  document.head.append(Object.assign(document.createElement('style'), { textContent: text }));
}
