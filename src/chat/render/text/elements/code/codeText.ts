/** Addresses that end up in code are of no use there; a call like `list[0](value)` is code. */
const WEB_LINK = /!?\[([^\][]*)\]\((?:https?:|#?ner:|localhosturl)[^()\s]*\)/g;

/** Code as it is shown and copied: links stand for their words, the last line ends without a line feed. */
export const codeText = (code: string): string => code.replace(WEB_LINK, '$1').replace(/\n$/, '');
