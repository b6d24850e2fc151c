/** What an address says of the conversation that it opens. */
const OPENED_VALUES = ['contextId', 'recordId', 'taskId', 'source', 'from'];

export const dropOpenedConversation = (query: URLSearchParams): void =>
  OPENED_VALUES.forEach((name) => query.delete(name));
