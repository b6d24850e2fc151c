/*
 * Maps the names of summarising tools to functions that pull one readable text out of their
 * results. The helpers cover the shared shapes: plain text, lists of text pieces, and JSON text
 * nested in a description. Where nothing readable is found they fall back to the raw description
 * or to an empty text, so callers can draw the outcome directly.
 */
import { isRecord, recordOf } from '~/app/base/records/read';
import { isText, readJson, stringOf } from '../readJson';

type Extractor = (result: unknown) => string;

/**
 * Undefined for an empty list or no list, so that `??` moves on to the other reading. A list
 * without any text gives '', which `??` keeps.
 */
const joined = (result: unknown): string | undefined =>
  Array.isArray(result) && result.length > 0 ? result.filter(isText).join('') : undefined;

/**
 * Wraps an extractor so that a result that is already text, even an empty one, is passed through
 * untouched.
 */
const textOr =
  (otherwise: Extractor): Extractor =>
  (result) =>
    isText(result) ? result : otherwise(result);

/**
 * A description that isn't JSON is itself the text: 'no JSON' stays, '{"Result":"a"}' gives 'a',
 * and '{}' gives ''.
 */
function indexDescription(result: unknown): string {
  const description = stringOf(recordOf(result).description);
  const read = readJson(description);
  return read === undefined ? description : stringOf(recordOf(read).Result);
}

/** What a reader tool answered: a text within a JSON text within the JSON text of the description. */
function readerContent(item: unknown, member: 'data' | 'response'): string {
  const description = stringOf(recordOf(item).description);
  const answer = readJson(description);
  // Broken JSON in either layer shows the whole description, but a missing inner layer shows
  // nothing.
  if (answer === undefined) return description;
  const { mcp_tool_data: inner } = recordOf(answer);
  if (!inner) return '';
  const data = readJson(inner);
  return data === undefined ? description : stringOf(recordOf(recordOf(data)[member]).content);
}

/**
 * Gives each resource a heading with its name; one without content keeps the heading alone.
 */
function skillResources(result: unknown): string {
  const { resources } = recordOf(result);
  if (!Array.isArray(resources)) return '';
  return resources
    .filter(isRecord)
    .map(({ name, content }) => `# ${stringOf(name)}\n\n${stringOf(content)}`)
    .join('\n\n');
}

/** The readable part of the results of tools that summarise. Other tools have none. */
export const SUMMARY_TEXT_EXTRACTORS: ReadonlyMap<string, Extractor> = new Map<string, Extractor>([
  ['agent_summary_tool', textOr((result) => stringOf(recordOf(recordOf(result).summary).description))],
  ['agent_summary_for_search', textOr((result) => stringOf(recordOf(result).summary))],
  ['data_summarizer_tool', textOr((result) => stringOf(recordOf(result).description))],
  ['index_description', indexDescription],
  ['smart_reader_chat', (result) => readerContent(result, 'data')],
  [
    'multi_smart_reader_chat',
    // Unlike the single reader, this one answers under `response`.
    (result) =>
      (Array.isArray(result) ? result : [])
        .map((item) => readerContent(item, 'response'))
        .filter(Boolean)
        .join('\n\n'),
  ],
  ['generate_skill_content', (result) => joined(result) ?? stringOf(result)],
  ['generate_skill_resources', (result) => joined(result) ?? skillResources(result)],
]);
