import type { Security } from '../../market/securities';
import {
  activityText,
  comparison,
  moveText,
  positionText,
  sectorText,
  trendText,
  valuationText,
  verdict,
  watchText,
} from '../writing/analysis';
import { documentsAbout } from '../writing/documents';
import { factsOf, nameOf, peersOf, priceText, wording, type Language } from '../writing/facts';
import { table } from '../writing/pen';

export interface Report {
  title: string;
  sections: { heading: string; paragraphs: string[]; rows?: string[][] }[];
}

const sentence = (text: string, language: Language) =>
  language === 'zh' ? `${text}。` : `${text[0].toUpperCase()}${text.slice(1)}.`;

export function reportOn(security: Security, language: Language): Report {
  const say = wording(language);
  const name = nameOf(security, language);
  const facts = factsOf(security);
  const { head, rows } = comparison(peersOf(security, 6), language);
  const [news, research] = documentsAbout(security, language);
  const full = (...texts: (string | undefined)[]) =>
    texts.flatMap((text) => (text ? [sentence(text, language)] : []));
  return {
    title: say(`${name}研究简报`, `${name}: research note`),
    sections: [
      {
        heading: say('结论', 'Conclusion'),
        paragraphs: [
          say(
            `${name}（${security.code}）现报 ${priceText(security, facts.close, language)}，今日${moveText(facts.changePercent, language)}。${verdict(facts, language)}。`,
            `${name} (${security.code}) trades at ${priceText(security, facts.close, language)}, ${moveText(facts.changePercent, language)} today. In short, ${verdict(facts, language)}.`,
          ),
        ],
      },
      {
        heading: say('价格与趋势', 'Price and trend'),
        paragraphs: full(
          trendText(facts, language),
          positionText(facts, language),
          activityText(facts, language),
        ),
      },
      {
        heading: say('估值与同业', 'Valuation and peers'),
        paragraphs: full(valuationText(facts, language), sectorText(facts, language)),
        rows: [head, ...rows],
      },
      { heading: say('需要跟踪的价位', 'Levels to follow'), paragraphs: watchText(facts, language) },
      {
        heading: say('资料', 'Sources'),
        paragraphs: [news, research].map(
          ({ title, site, date }) => `${title}${say('，', ', ')}${say(...site)}${say('，', ', ')}${date}`,
        ),
      },
    ],
  };
}

export const markdownOf = ({ title, sections }: Report): string =>
  [
    `# ${title}`,
    ...sections.flatMap(({ heading, paragraphs, rows }) => [
      `## ${heading}`,
      ...paragraphs,
      ...(rows ? [table(rows[0], rows.slice(1))] : []),
    ]),
  ].join('\n\n');

const escape = (text: string) => text.replace(/&/g, '&amp;').replace(/</g, '&lt;');

/** A page that is alive: its script fills in a line, and shows what such a page may not read. */
export function pageOf({ title, sections }: Report, language: Language): string {
  const say = wording(language);
  const row = (cells: string[], tag: string) =>
    `<tr>${cells.map((cell) => `<${tag}>${escape(cell)}</${tag}>`).join('')}</tr>`;
  const body = sections.map(
    ({ heading, paragraphs, rows }) =>
      `<h2>${escape(heading)}</h2>${paragraphs.map((text) => `<p>${escape(text)}</p>`).join('')}${
        rows
          ? `<div><table>${row(rows[0], 'th')}${rows
              .slice(1)
              .map((cells) => row(cells, 'td'))
              .join('')}</table></div>`
          : ''
      }`,
  );
  return `<!DOCTYPE html>
<html lang="${language}"><head><meta charset="utf-8"><meta name="viewport" content="width=device-width">
<title>${escape(title)}</title>
<style>
body { margin: 0 auto; padding: 20px; max-width: 720px; font: 15px/1.7 system-ui, sans-serif; color: #1d2129 }
h1 { font-size: 24px } h2 { margin-top: 28px; font-size: 17px }
div { overflow-x: auto } table { border-collapse: collapse; white-space: nowrap }
th, td { padding: 8px 12px; border-bottom: 1px solid #e5e6eb; text-align: right } th:first-child, td:first-child { text-align: left }
footer { margin-top: 32px; color: #86909c; font-size: 13px }
</style></head><body><h1>${escape(title)}</h1>${body.join('')}<footer id="storage"></footer>
<script>
let storage = ${JSON.stringify(say('本页可以读取应用的存储。', 'This page can read the storage of the application.'))};
try { localStorage.length } catch { storage = ${JSON.stringify(say('本页独立运行，读不到应用里的任何数据。', 'This page runs on its own and reads nothing of the application.'))} }
document.getElementById('storage').textContent = storage;
</script></body></html>`;
}
