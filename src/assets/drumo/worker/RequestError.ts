/** A refused request, with what the page may want to know beside the text. */
export class RequestError extends Error {
  constructor(
    message: string,
    readonly data?: unknown,
  ) {
    super(message);
  }
}
