/** What gives a command a second argument, a list or another meaning. Brackets are fine: AU(T+D).SGE. */
const UNSAFE = /[\s"'`[\]<>,:=*]/;

/** A security's code as it may stand in a command, in capitals; "" for a text that can't be one: send nothing then. */
export function commandCode(text: string | undefined): string {
  const code = (text ?? '').trim().toUpperCase();
  return UNSAFE.test(code) ? '' : code;
}
