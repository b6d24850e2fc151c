/**
 * Lets `run` begin in a document before anything of its own. The function travels as text, without its module: it uses
 * nothing that stands around it, and no `const [one, other] = …` or `{ ...record }`, for which the build would bring a
 * function from elsewhere.
 */
export function addFrameScript<Args extends (string | number)[]>(
  page: Document,
  run: (...args: Args) => void,
  ...args: Args
): void {
  const script = page.createElement('script');
  script.textContent = `(${run})(${args.map((one) => JSON.stringify(one).replace(/</g, '\\u003c')).join()})`;
  page.head.prepend(script);
}
