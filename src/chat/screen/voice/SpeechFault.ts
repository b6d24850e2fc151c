/** Says in the reader's words why nothing is heard; other errors are for the log. */
export class SpeechFault extends Error {}
