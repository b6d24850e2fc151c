/*
 * Plays deep research in two halves, split by the reader's approval. planAnswer reveals a plan
 * line by line and returns `input-required`; researchAnswer then walks through three pieces of
 * work and ends with the report, a chart and files to download. During the work the same progress
 * is shown in three nodes, the plan, the progress bar and one container for each piece, which have
 * to be updated together. The numbers yielded are pauses that pace the display.
 */
import { pastDays } from '../../market/history';
import type { Writing } from '../AgentTask';
import type { AnswerNode } from '../AnswerNode';
import { chartBlock, rebased } from '../writing/charts';
import { documentsAbout } from '../writing/documents';
import { nameOf, peersOf, wording } from '../writing/facts';
import { markdownOf, reportOn } from '../files/report';
import { call, close, fileResult, nameEntities, write } from '../writing/pen';
import { projectPath } from '../files/projectPath';
import { subjectOf, type Question } from '../Question';
import { Sources } from '../writing/sources';

/** The first half of deep research: a plan that waits to be approved. */
export function* planAnswer(question: Question, answer: AnswerNode): Writing {
  const say = wording(question.language);
  const name = nameOf(subjectOf(question), question.language);
  const startTime = new Date().toISOString();
  // The node is added with empty args, so a running call shows before any of the plan does.
  const node = answer.add('ToolCall', { name: 'topic_expound_tool', args: {}, status: 'running', startTime });
  yield 60;
  const title = say(`${name}深度研究计划`, `Research plan: ${name}`);
  const lines = [
    say(
      `目标：判断${name}现在值不值得增加仓位，并给出会改变判断的条件。`,
      `Goal: decide whether ${name} deserves a larger position now, and what would change that view.`,
    ),
    '',
    say(
      '1. **价格与趋势**：一年的日线，均线与关键区间',
      '1. **Price and trend**: a year of daily prices, averages, key levels',
    ),
    say(
      '2. **估值**：与同业逐一比较，找出差距的来源',
      '2. **Valuation**: peer by peer, and where the gap comes from',
    ),
    say('3. **行业**：板块资金与相对强弱', '3. **Sector**: flows and relative strength'),
    say('4. **结论**：情景、风险与跟踪清单', '4. **Conclusion**: scenarios, risks and a watch list'),
  ];
  // Each update carries the whole text so far, because `set` is given a complete `expound` and not
  // just the new line.
  for (let count = 1; count <= lines.length; count++) {
    node.set({ args: { title, expound: lines.slice(0, count).join('\n') } });
    yield 5;
  }
  node.set({ status: 'completed', endTime: new Date().toISOString() });
  // This return value marks the answer as waiting for the reader instead of finished.
  return 'input-required';
}

/** The second half: half a minute of work, then a report. */
export function* researchAnswer(question: Question, answer: AnswerNode): Writing {
  const { language } = question;
  const say = wording(language);
  const security = subjectOf(question);
  const name = nameOf(security, language);
  const file = projectPath(language, security);
  yield* call(answer, { name: 'label', result: { code: 'C0010' }, beats: 2 });

  // The order matters: the index of a title also picks the agent's name below and decides the
  // task's status.
  const titles: [title: string, description: string][] = [
    [
      say('价格与趋势', 'Price and trend'),
      say('读取一年日线，计算均线和区间', 'A year of daily prices, averages and range'),
    ],
    [say('估值比较', 'Valuation'), say('与同业比较市盈率和市值', 'Earnings multiples and size beside peers')],
    [say('行业强弱', 'Sector strength'), say('比较板块与个股的相对表现', 'The sector against the company')],
  ];
  // Derives all statuses from the number of finished tasks. With 1 done they are completed,
  // running, pending; with 3 done all are completed and none is running.
  const tasks = (done: number) =>
    titles.map(([title, description], index) => ({
      id: String(index + 1),
      title,
      description,
      status: index < done ? 'completed' : index === done ? 'running' : 'pending',
    }));
  const objective = say(`判断${name}是否值得增加仓位`, `Decide whether ${name} deserves a larger position`);
  const plan = answer.add('DeepResearchPlan', { objective, tasks: tasks(0) });
  const progress = answer.add('ProgressResearch', {
    title: say(`正在研究${name}`, `Researching ${name}`),
    text: [say('正在拆分问题', 'Breaking the question down')],
    percent: 5,
    limit: 100,
  });
  yield 30;

  for (const [index, [title, description]] of titles.entries()) {
    // Holds finished steps only. The running one is shown through a copied array and pushed once
    // it is completed, so it never appears twice.
    const steps: Record<string, unknown>[] = [];
    const container = answer.add('AgentContainer', {
      name: ['data_search_agent', 'specialist_agent', 'context_bridge_agent'][index],
      task: description,
      steps,
      collapsed: false,
    });
    for (const [tool, content, fileName] of [
      ['natural_language_get_large_financial_data', 'history', 'data_wrangle_1.csv'],
      ['fin_doc_search', 'documents', 'search.json'],
      ['chart_craft', 'figure', 'chart_1.json'],
    ] as const) {
      // Ids count on from the finished steps, giving 1 to 3 within each container. The completed
      // entry spreads this object again and so keeps its id and start time.
      const step = {
        id: `${container.component.id}-${steps.length + 1}`,
        type: 'tool-call',
        name: tool,
        argsDisplay: title,
        startTime: new Date().toISOString(),
      };
      container.set({ steps: [...steps, { ...step, status: 'running' }] });
      yield 50;
      steps.push({
        ...step,
        status: 'completed',
        endTime: new Date().toISOString(),
        result: fileResult(file(content, fileName)),
      });
      // A fresh copy is handed over, so a later push doesn't alter the array already shown.
      container.set({ steps: [...steps] });
      yield;
    }
    // Gives 30, 60 and 90, which stays below the limit of 100 while the report is still to come.
    const percent = 30 * (index + 1);
    const phrases = titles.slice(0, index + 1).map(([done]) => say(`${done}：已完成`, `${done}: done`));
    // Only the opening line is kept from the old text. The finished titles are rebuilt in full
    // each time, so appending to the whole old text would repeat them.
    progress.set({
      text: [...(progress.component.properties.text as string[]).slice(0, 1), ...phrases],
      percent,
    });
    plan.set({ tasks: tasks(index + 1) });
    container.set({ collapsed: true });
    yield 10;
  }
  // The progress bar goes before the report is written; the plan and the containers stay in the
  // answer.
  answer.remove(progress);
  yield* call(answer, { name: 'label', result: { code: 'C0006' }, beats: 20 });

  const report = reportOn(security, language);
  const [news, research] = documentsAbout(security, language);
  // The order of the documents matches the citation numbers below: 1 for news, 2 for research.
  const sources = new Sources(question, [news, research]);
  const text = answer.add('Markdown', { text: [], type: 'final' });
  const days = pastDays(security).length;
  yield* write(
    text,
    `${markdownOf(report)}\n\n${say(
      `研究用到 ${days} 个交易日的数据和 2 篇资料${sources.cite(1, news.sentences[0])}${sources.cite(2, research.sentences[0])}。`,
      `Based on ${days} trading days and 2 documents${sources.cite(1, news.sentences[0])}${sources.cite(2, research.sentences[0])}.`,
    )}`,
  );
  text.write(
    chartBlock(
      rebased(say('与同业比较，起点为 100', 'Beside its peers, start = 100'), peersOf(security, 3), language),
    ),
  );
  nameEntities(text);
  // The files share the report's title and differ only in extension.
  const files = ['pdf', 'docx', 'html'].map((extension) => {
    const fileName = `${report.title}.${extension}`;
    return { name: fileName, url: file('report', fileName) };
  });
  // The summary is the first paragraph of the first section, so a report needs at least one
  // section with a paragraph.
  answer.add('DeepResearchReport', {
    results: [{ title: report.title, summary: report.sections[0].paragraphs[0], files }],
  });
  sources.add(answer);
  close(answer, []);
}
