import type { Writing } from '../AgentTask';
import { deliveredFiles, intermediateFiles } from './agentAnswer';
import type { AnswerNode } from '../AnswerNode';
import { chartBlock, pieOption, rebased, seriesOption } from '../writing/charts';
import { documentsAbout } from '../writing/documents';
import { reportsOn } from '../../market/researchReports';
import { factsOf, nameOf, ofKind, peersOf, ranked, wording } from '../writing/facts';
import { markdownOf, reportOn } from '../files/report';
import { SAMPLE_FOLDER, sampleNames } from '../files/samples';
import { close, write } from '../writing/pen';
import { projectPath } from '../files/projectPath';
import { subjectOf, type Question } from '../Question';
import { referenceTo, Sources } from '../writing/sources';

/** Two documents and a table; the first passage cited is ten characters long. */
export function* sourcesGallery(question: Question, answer: AnswerNode): Writing {
  const { language } = question;
  const say = wording(language);
  const security = subjectOf(question);
  const [news, research] = documentsAbout(security, language);
  const name = nameOf(security, language);
  const title = say(`${name}与同业`, `${name} and its peers`);
  const sources = new Sources(
    question,
    [news, research],
    [{ title, url: projectPath(language, security)('peers', `${title}.csv`) }],
  );
  const text = answer.add('Markdown', { text: [], type: 'final' });
  yield* write(
    text,
    say(
      `${name}上一交易日的收盘情况见资讯【1(0,10)】，均线与区间见研究报告${sources.cite(2, research.sentences[0])}${sources.cite(2, research.sentences[1])}，估值对比见表格${sources.citeTable(1)}。`,
      `The last close of ${name} is in the news【1(0,10)】, its averages and range in the research${sources.cite(2, research.sentences[0])}${sources.cite(2, research.sentences[1])}, its valuation beside peers in the table${sources.citeTable(1)}.`,
    ),
  );
  sources.add(answer);
  close(answer, []);
}

export function* filesGallery(question: Question, answer: AnswerNode): Writing {
  const { language } = question;
  const say = wording(language);
  const file = projectPath(language, subjectOf(question));
  const title = reportOn(subjectOf(question), language).title;
  const text = answer.add('Markdown', { text: [], type: 'final' });
  const link = (content: Parameters<typeof file>[0], name: string) =>
    `[${name}](${encodeURI(file(content, name))})`;
  yield* write(
    text,
    [
      say('文件都准备好了，点开即可查看或下载。', 'The files are ready to view or download.'),
      link('report', `${title}.pdf`),
      link('report', `${title}.html`),
      link('report', `${title}.md`),
      link('history', say('日线.csv', 'daily prices.csv')),
      link('picture', say('K线.png', 'candles.png')),
    ].join('\n\n'),
  );
  answer.add('PresentFiles', { presentFiles: deliveredFiles(question) });
  answer.add('SessionFiles', { sessionFiles: intermediateFiles(question) });
  answer.add('DocumentToolbar', { title: `${title}.docx`, showDownload: true });
  answer.add('RemoteWord', { url: file('report', `${title}.docx`), title: `${title}.docx` });
  answer.add('RemoteExcel', { url: file('history', 'prices.xlsx'), title: 'prices.xlsx' });
  answer.add('RemoteTable', { url: file('peers', 'peers.csv'), title: say('同业', 'Peers') });
  answer.add('RemoteImage', { url: file('picture', 'candles.png'), title: say('K 线', 'Candles') });
  answer.add('RemotePdf', { url: file('report', `${title}.pdf`), title: `${title}.pdf` });
  // What the statements of the report can be traced to.
  new Sources(question, documentsAbout(subjectOf(question), language)).add(answer);
  yield;
  close(answer, []);
}

export function* samplesGallery({ language }: Question, answer: AnswerNode): Writing {
  const text = answer.add('Markdown', { text: [], type: 'final' });
  yield* write(text, wording(language)('每种文件各一个。', 'One file of each kind.'));
  const children = sampleNames.map((name) => ({
    type: 'file',
    name,
    path: `project/${SAMPLE_FOLDER}/${name}`,
  }));
  answer.add('PresentFiles', { presentFiles: { type: 'directory', name: SAMPLE_FOLDER, children } });
  yield;
  close(answer, []);
}

export function* chartsGallery(question: Question, answer: AnswerNode): Writing {
  const { language } = question;
  const say = wording(language);
  const security = subjectOf(question);
  const peers = peersOf(security);
  const industries = ranked(ofKind('industry')).slice(0, 8);
  const names = peers.map((peer) => nameOf(peer, language));
  const figure = encodeURI(projectPath(language, security)('figure', 'data_visualization_1.png'));
  const line = rebased(say('折线图：同业走势', 'Lines: peers'), peers, language);
  const bars = seriesOption(
    say('柱状图：行业涨跌幅（%）', 'Bars: industries today (%)'),
    industries.map((one) => nameOf(one.security, language)),
    [{ name: '%', type: 'bar', data: industries.map((one) => Math.round(one.changePercent * 100) / 100) }],
  );
  const pie = pieOption(
    say('饼图：总市值占比', 'Pie: shares of market value'),
    peers.map((peer, index) => ({ name: names[index], value: Math.round(peer.shares * peer.previousClose) })),
  );
  const radar = {
    title: { text: say('雷达图：三个角度', 'Radar: three angles') },
    legend: { data: names.slice(0, 2) },
    radar: {
      indicator: [say('估值', 'Valuation'), say('动能', 'Momentum'), say('规模', 'Size')].map((name) => ({
        name,
        max: 100,
      })),
    },
    series: [
      {
        type: 'radar',
        data: peers.slice(0, 2).map((peer, index) => {
          const { month, earningsMultiple = 20 } = factsOf(peer);
          return { name: names[index], value: [100 - 2 * earningsMultiple, 50 + 3 * month, 80 - 30 * index] };
        }),
      },
    ],
  };
  const text = answer.add('Markdown', { text: [], type: 'final' });
  yield* write(text, say('同一组数据的几种画法。', 'Several ways to draw the same figures.'));
  for (const option of [line, bars, pie, radar]) {
    text.write(chartBlock(option));
    yield;
  }
  text.write(
    `\n\n![${say('走势', 'Price')}](${figure})\n\n${say('同一张图再放一次：', 'The same figure once more:')}\n\n![${say('走势', 'Price')}](${figure})`,
  );
  answer.add('CoWcbChart', { title: line.title.text, theme: 'macarons', option: line });
  answer.add('KeshChart', { option: line });
  answer.add('FundChart', { code: '110020.OF' });
  yield;
  close(answer, []);
}

export function* textGallery(question: Question, answer: AnswerNode): Writing {
  const { language } = question;
  const say = wording(language);
  const name = nameOf(subjectOf(question), language);
  const text = answer.add('Markdown', { text: [], type: 'final' });
  yield* write(
    text,
    `# ${say('一级标题', 'First heading')}

## ${say('二级标题', 'Second heading')}

${say(`正文里可以有**粗体**、*斜体*、~~删除线~~和 \`行内代码\`，也会认出${name}这样的名字。`, `Text can be **bold**, *italic*, ~~struck out~~ or \`inline code\`, and names such as ${name} are recognised.`)}

> ${say('引用：先看证据，再下结论。', 'A quotation: evidence first, then the conclusion.')}

- ${say('第一点', 'First')}
  - ${say('它的下一级', 'Below it')}
- [x] ${say('已完成', 'Done')}
- [ ] ${say('待办', 'To do')}

1. ${say('读数据', 'Read the figures')}
2. ${say('写结论', 'Write the conclusion')}

| ${say('指标', 'Measure')} | ${say('数值', 'Value')} | ${say('说明', 'Note')} |
| --- | ---: | --- |
| ${say('年化收益', 'Yearly return')} | 12.40% | |
| ${say('最大回撤', 'Drawdown')} | -8.10% | ${say('空格也要保留', 'empty cells stay')} |

${say('年化波动率：', 'Yearly volatility:')}

$$\\sigma = \\sqrt{\\frac{252}{n-1}\\sum_{i=1}^{n}(r_i-\\bar r)^2}$$

${say('行内公式', 'Inline')} $ r_i = \\ln\\frac{p_i}{p_{i-1}} $ ${say('也可以。', 'works, too.')}

\`\`\`python
def drawdown(prices):
    peak, worst = prices[0], 0
    for price in prices:
        peak = max(peak, price)
        worst = min(worst, price / peak - 1)

    return worst
\`\`\`

\`\`\`mermaid
graph LR
  A[${say('数据', 'Data')}] --> B[${say('分析', 'Analysis')}] --> C[${say('结论', 'Conclusion')}]
\`\`\`

<details><summary>${say('展开看细节', 'More')}</summary>${say('原样的 HTML。', 'HTML as it came.')}</details>

[${say('一个外部链接', 'A link')}](https://www.example.com/)
`,
  );
  answer.add('HtmlContent', {
    text: [`<b>${name}</b>`, say('：来自 HTML 组件的文字。', ', in the HTML component.')],
  });
  close(answer, []);
}

/** Long enough to show what an answer costs: about 60 KB. */
export function* longAnswer({ language }: Question, answer: AnswerNode): Writing {
  const text = answer.add('Markdown', { text: [], type: 'final' });
  yield;
  let size = 0;
  for (const security of ofKind('cn', 'hk')) {
    if (size > 60_000) break;
    for (const line of `${markdownOf(reportOn(security, language))}\n\n`.split(/(?<=\n\n)/)) {
      size += Buffer.byteLength(line);
      text.write(line);
      yield;
    }
  }
  close(answer, []);
}

/** Every component that no ordinary answer needs. */
export function* componentsGallery(question: Question, answer: AnswerNode): Writing {
  const { language, origin } = question;
  const say = wording(language);
  const security = subjectOf(question);
  const name = nameOf(security, language);
  const file = projectPath(language, security);
  const documents = documentsAbout(security, language).map((document) => referenceTo(document, origin));
  const loading = answer.add('TextLoading', { text: [say('正在读懂问题', 'Reading the question')] });
  yield 60;
  loading.set({
    text: [say('正在读懂问题', 'Reading the question'), say('正在翻资料', 'Looking things up')],
  });
  yield 60;
  answer.remove(loading);
  const questions = [say(`${name}现价`, `Price of ${name}`), say(`${name}的消息`, `News on ${name}`)];
  const marquee = answer.add('ParamsMarquee', { texts: questions, fallbackText: questions.join(' | ') });
  const research = answer.add('ProgressResearch', {
    title: say('正在研究', 'Researching'),
    text: [say('比较同业', 'Comparing peers')],
    percent: 40,
    limit: 100,
  });
  yield 80;
  marquee.set({ isActive: false });
  research.set({ percent: 100 });
  answer.add('PlanTree', { title: say('计划', 'Plan') });
  answer.add('TaskList', {
    tasks: ['completed', 'running', 'pending'].map((status, index) => ({
      id: String(index),
      title: say(`研究任务 ${index + 1}`, `Task ${index + 1}`),
      description: name,
      status,
    })),
  });
  answer.add('ThinkingText', { text: [say('先看证据，再下结论。', 'Evidence first, then the conclusion.')] });
  answer.add('ThinkingCollapse', { header: say('思考', 'Thinking'), isExpanded: true });
  answer.add('InformationSearch', { url: file('documents', 'search.json'), title: say('资讯', 'News') });
  answer.add('QAMessage', {
    question: say(`${name}现在怎么样？`, `How is ${name}?`),
    answer: say('见上文。', 'See above.'),
  });
  answer.add('HtmlContent', { text: `<b>${name}</b>` });
  answer.add('EntityData', { code: security.code });
  answer.add('EntityButton', { intention: '0.0' });
  answer.add('CommandButtons', {
    func: [
      { text: say(`打开${name}`, `Open ${name}`), command: `!Command(24115,ZoltCode=${security.code})` },
    ],
  });
  const [report] = reportsOn(security).slice(-1);
  answer.add('CommandButtons', {
    func: [{ text: say('打开研报', 'Open the report'), command: `!Command(1902,ID=${report.id})` }],
  });
  answer.add('ViewActionIcon', { size: 20 });
  answer.add('ReferenceList', {
    tableList: [{ uuid: 0, question: name, tbQuestion: say(`${name}与同业`, `${name} and its peers`) }],
    suggestList: [
      ...documents,
      ...['A', 'L', 'YQ', 'DEEPDATA'].map((type) => ({ ...documents[0], type, url: '' })),
    ],
    qaId: answer.component.id,
  });
  answer.add('FromAi');
  yield;
  answer.add('Feedback');
  answer.add('RecommendQuestions', { questions });
  answer.add('ResetQuestion');
}
