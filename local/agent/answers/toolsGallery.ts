/*
 * Plays one answer in which a fixed list of tool calls runs one after another, their results
 * differing in shape: none at all, a plain text, a file, or a text packed in JSON. The subject,
 * its name, the file paths and two document texts are worked out first, and the list is built from
 * them. Each step then goes through `call`; a failed call, a closing text and `close` follow. As a
 * generator that delegates to `call` and `write`, it moves on only as its caller iterates.
 */
import type { Writing } from '../AgentTask';
import type { AnswerNode } from '../AnswerNode';
import { documentsAbout, documentText } from '../writing/documents';
import { nameOf, wording } from '../writing/facts';
import { call, close, fileResult, write, type Step } from '../writing/pen';
import { projectPath } from '../files/projectPath';
import { subjectOf, type Question } from '../Question';

/** One card for every way in which a tool can show its result. */
export function* toolsGallery(question: Question, answer: AnswerNode): Writing {
  const { language } = question;
  const say = wording(language);
  const security = subjectOf(question);
  const name = nameOf(security, language);
  const file = projectPath(language, security);
  // Takes the first two documents. With fewer, the missing text is undefined, and `JSON.stringify`
  // then leaves `content` out of the packed results.
  const [news, research] = documentsAbout(security, language).map(documentText);
  // Packs a text in JSON twice: the outer object holds a string that is JSON itself, so a reader
  // has to parse two times. `read('data', 'x')` puts the text of `{"data":{"content":"x"}}` under
  // `mcp_tool_data`.
  const read = (member: string, content: string) =>
    JSON.stringify({ mcp_tool_data: JSON.stringify({ [member]: { content } }) });
  // The order here is the order of the calls. The plan in the first step mixes a finished entry,
  // one at work that nests a Markdown component, and a bare string.
  const steps: Step[] = [
    {
      name: 'orchestrator_tool',
      args: {
        response: say('分三步完成。', 'Three steps.'),
        steps: [
          { title: say('取数', 'Fetch'), status: 'completed' },
          {
            title: say('分析', 'Analyse'),
            status: 'working',
            children: [
              {
                id: `${answer.component.id}-inner`,
                componentName: 'A2A.Markdown',
                sort: 1,
                properties: { text: news },
                children: [],
              },
            ],
          },
          say('成文', 'Write'),
        ],
      },
    },
    { name: 'switch_mode_tool' },
    { name: 'normalize_time', argsDisplay: say('近一年', 'Past year') },
    { name: 'get_skill', args: { name: say('财报速读', 'Earnings brief'), file_path: 'SKILL.md' } },
    { name: 'memory_tool', args: { action: 'search' }, argsDisplay: name, result: news },
    {
      name: 'natural_language_get_large_financial_data',
      argsDisplay: say('表格结果', 'A table'),
      result: fileResult(file('history', 'prices.csv')),
    },
    {
      name: 'internet_search',
      argsDisplay: say('资料结果', 'Documents'),
      result: fileResult(file('documents', 'search.json')),
    },
    {
      name: 'chart_craft',
      argsDisplay: say('图形结果', 'A figure'),
      result: fileResult(file('figure', 'chart_1.json')),
    },
    {
      name: 'illustration_sketch',
      argsDisplay: say('图片结果', 'A picture'),
      result: fileResult(file('picture', 'candles.png')),
    },
    { name: 'doc_parse', argsDisplay: 'note.pdf', result: fileResult(file('report', 'note.pdf')) },
    { name: 'read_other_file', argsDisplay: 'note.docx', result: fileResult(file('report', 'note.docx')) },
    { name: 'data_wrangle', argsDisplay: 'prices.xlsx', result: fileResult(file('history', 'prices.xlsx')) },
    {
      name: 'index_description',
      argsDisplay: name,
      result: { description: JSON.stringify({ Result: news }) },
    },
    { name: 'smart_reader_chat', argsDisplay: name, result: { description: read('data', research) } },
    {
      name: 'multi_smart_reader_chat',
      argsDisplay: name,
      result: [news, research].map((text) => ({ description: read('response', text) })),
    },
    { name: 'agent_summary_tool', argsDisplay: name, result: { summary: { description: research } } },
    { name: 'data_summarizer_tool', argsDisplay: name, result: { description: news } },
    { name: 'write_file', args: { filename: 'note.md' }, result: { url: file('report', 'note.md') } },
    { name: 'a_tool_without_a_name', argsDisplay: say('没有译名的工具', 'A tool that has no text') },
  ];
  // `yield*` runs a step to its end before the next begins. `beats` stands after the spread, so 3
  // wins over a value that a step might bring.
  for (const step of steps) yield* call(answer, { ...step, beats: 3 });
  // Goes straight into the answer instead of through `call`, since it is to stand there as failed
  // from the start. The suffix keeps its id apart from that of the answer's component.
  answer.add('ToolCall', {
    id: `${answer.component.id}-failed`,
    name: 'execute_bash',
    argsDisplay: say('失败的调用', 'A call that failed'),
    status: 'failed',
  });
  // The node has to exist before `write` can fill it, so it begins with an empty list.
  const text = answer.add('Markdown', { text: [], type: 'final' });
  yield* write(text, say('展开上面的过程，逐个点开看看。', 'Open the steps above and tap them one by one.'));
  // Comes last, when the calls and the closing text are through.
  close(answer, []);
}
