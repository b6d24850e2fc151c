import type { Writing } from '../AgentTask';
import { moveText, positionText, trendText, verdict } from '../writing/analysis';
import type { AnswerNode } from '../AnswerNode';
import { documentsAbout } from '../writing/documents';
import { factsOf, nameOf, peersOf, priceText, wording } from '../writing/facts';
import { call, close, fileResult, nameEntities, write } from '../writing/pen';
import { aspectText } from './aspects';
import { projectPath } from '../files/projectPath';
import { assumption, subjectOf, type Question } from '../Question';
import { Sources } from '../writing/sources';

/** The files of a finished piece of work, as the tree that answers list them in. */
export function deliveredFiles(question: Question) {
  const { language } = question;
  const say = wording(language);
  const security = subjectOf(question);
  const file = projectPath(language, security);
  const name = nameOf(security, language);
  const entry = (content: Parameters<typeof file>[0], title: string) => ({
    type: 'file',
    name: title,
    path: file(content, title),
  });
  return {
    type: 'directory',
    name: 'project',
    children: [
      entry('report', say(`${name}研究简报.docx`, `${name} research note.docx`)),
      entry('report', say(`${name}研究简报.pdf`, `${name} research note.pdf`)),
      entry('report', say(`${name}研究简报.html`, `${name} research note.html`)),
      entry('report', say(`${name}研究简报.md`, `${name} research note.md`)),
      {
        type: 'directory',
        name: say('数据', 'data'),
        children: [
          entry('history', say(`${name}日线.xlsx`, `${name} daily prices.xlsx`)),
          entry('peers', say(`${name}与同业.csv`, `${name} and its peers.csv`)),
          entry('picture', say(`${name}K线.png`, `${name} candles.png`)),
        ],
      },
    ],
  };
}

export function intermediateFiles(question: Question) {
  const { language } = question;
  const say = wording(language);
  const file = projectPath(language, subjectOf(question));
  return [
    { url: file('history', 'data_wrangle_1.csv'), description: say('清洗后的日线', 'Cleaned daily prices') },
    { url: file('peers', 'data_extraction_1.csv'), description: say('同业数据', 'Peer data') },
    { url: file('figure', 'data_visualization_1.json'), description: say('走势图', 'Price figure') },
  ];
}

/** The agent mode: a plan that is ticked off, tools in the open, files at the end. */
export function* agentAnswer(question: Question, answer: AnswerNode): Writing {
  const { language, skills, files } = question;
  const say = wording(language);
  const security = subjectOf(question);
  const name = nameOf(security, language);
  const file = projectPath(language, security);
  const todos = [
    say('收集行情、资讯和同业数据', 'Gather prices, news and peers'),
    say('计算趋势与波动', 'Work out trend and volatility'),
    say('画图并写出结论', 'Draw the figure, write the conclusion'),
  ];
  const plan = answer.add('ToolCall', {
    id: `${answer.component.id}-plan`,
    name: 'write_todos',
    args: {},
    status: 'running',
    startTime: new Date().toISOString(),
  });
  const reach = (done: number) =>
    plan.set({
      args: {
        todos: todos.map((content, index) => ({
          content,
          status: index < done ? 'completed' : index === done ? 'in_progress' : 'pending',
        })),
      },
    });
  yield 8;
  reach(0);
  yield 6;

  if (files.length)
    yield* call(answer, {
      name: 'doc_parse',
      argsDisplay: files.map(({ name: title }) => title).join(say('、', ', ')),
    });
  for (const skill of skills) yield* call(answer, { name: 'get_skill', args: { name: skill } });
  const questions = [
    { question: say(`${name}近一年日线`, `${name}: a year of daily prices`), type: 'dataquery' },
    { question: say(`${name}最近有什么消息`, `Recent news on ${name}`), type: 'rag' },
    { question: say(`市场怎么看${name}`, `What the market makes of ${name}`), type: 'web' },
  ];
  yield* call(answer, {
    name: 'data_search_tool',
    args: { questions },
    result: questions.map((one) => ({
      ...one,
      result: {
        files: [
          one.type === 'dataquery'
            ? file('history', 'data_wrangle_1.csv')
            : file('documents', `search_${one.type}.json`),
        ],
      },
    })),
    beats: 150,
  });
  const companies = peersOf(security, 6).map((peer, index) => ({
    zoltName: nameOf(peer, language),
    zoltCode: peer.code,
    target: index === 0,
  }));
  yield* call(answer, {
    name: 'find_comparable_companies_v2',
    argsDisplay: name,
    result: { mcp_tool_data: JSON.stringify({ data: companies }) },
  });
  reach(1);
  yield* call(answer, {
    name: 'execute_code',
    args: { purpose: say('计算均线、回撤和年化波动率', 'Averages, drawdown and yearly volatility') },
    beats: 30,
  });
  reach(2);
  yield* call(answer, {
    name: 'chart_plot',
    argsDisplay: say(`${name}收盘价与成交额`, `${name}: close and turnover`),
    result: fileResult(file('figure', 'data_visualization_1.json')),
    beats: 20,
  });
  reach(3);
  plan.set({ status: 'completed', endTime: new Date().toISOString() });

  const facts = factsOf(security);
  const direct = aspectText(question.text, facts, language);
  const [news, research] = documentsAbout(security, language);
  const sources = new Sources(question, [news, research]);
  const text = answer.add('Markdown', { text: [], type: 'final' });
  yield* write(
    text,
    [
      ...assumption(question),
      ...(direct ? [direct] : []),
      say(
        `做完了。${name}现报 **${priceText(security, facts.close, language)}**，${moveText(facts.changePercent, language)}，**${verdict(facts, language)}**。`,
        `Done. ${name} trades at **${priceText(security, facts.close, language)}**, ${moveText(facts.changePercent, language)}; **${verdict(facts, language)}**.`,
      ),
      `- ${trendText(facts, language)}${sources.cite(2, research.sentences[0])}\n- ${positionText(facts, language)}${sources.cite(2, research.sentences[1])}`,
      `![${say('走势图', 'Figure')}](${encodeURI(file('figure', 'data_visualization_1.png'))})`,
      say(
        '完整的分析、日线数据和同业对比都在下面的文件里，可以直接转给同事。',
        'The full note, the daily prices and the peer table are in the files below, ready to pass on.',
      ),
    ].join('\n\n'),
  );
  nameEntities(text);
  answer.add('PresentFiles', { presentFiles: deliveredFiles(question) });
  answer.add('SessionFiles', { sessionFiles: intermediateFiles(question) });
  sources.add(answer);
  close(answer, [
    say(`${name}的风险在哪里？`, `Where are the risks in ${name}?`),
    say(`用团队分析${name}`, `Have a team analyse ${name}`),
  ]);
}
