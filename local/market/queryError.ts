/** A statement that can't be answered. */
export class QueryError extends Error {
  constructor(
    message: string,
    /** 1 to 256, as the gateway numbers faults in statements. */
    readonly number = 1,
  ) {
    super(message);
  }
}
