/*
 * Patterns of answer texts. They are global: use them with matchAll and replace, since test and exec would go on
 * where the last call stopped.
 */

/** A run of markers like 【3】【4(table 2)】. A bracketed part ends within its own marker. */
export const CITATION_PATTERN = /(?:【\d+(?:\([^【】]*\))?】)+/g;

/** Each cited number within such a run, with its bracketed part. */
export const CITED_NUMBER_PATTERN = /\d+(?:\([^【】]*\))?/g;

/** A chart between a line ">>>echarts…" and the next line that starts with "<<<"; captures what lies between. */
export const ECHARTS_BLOCK_PATTERN = /^>>>echarts[^\n]*\n([\s\S]*?)\n<<</gm;
