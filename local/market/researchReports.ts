/*
 * Makes up thirteen broker reports on a security, each in Chinese and English, and finds one of
 * them again by its id. Everything hangs on a report's position, from 13 for the oldest down to 1
 * for the newest: remainders of it pick title, broker, category and names, and it also sets the
 * date. Nothing is stored, so a lookup writes the whole list anew. An id is found again only while
 * its date comes out the same, which needs the same answer from chance and a trading day that has
 * not moved on.
 */
import { beijingText } from '../meetings/beijingClock';
import { chance } from './chance';
import { pastDays } from './history';
import { findSecurity, type Security } from './securities';
import { dateText, tradingDay } from './sessions';

/**
 * Index 0 is Chinese and index 1 English; bodyOf and bothOf count on this order.
 */
type Words = readonly [zh: string, en: string];

/** What a broker has written about a security. */
export interface ResearchReport {
  id: string;
  /** 202601050830 */
  date: string;
  title: Words;
  broker: Words;
  category: Words;
  researchers: Words;
  /** By researcher: has won this year's prize. */
  medals: number[];
  reads: number;
  html: Words;
}

const COUNT = 13;
/** The one with everything that a page may not let run. */
const HOSTILE = 3;

const BROKERS: Words[] = [
  ['东岸证券', 'East Shore Securities'],
  ['北辰证券', 'Polaris Securities'],
  ['海汇证券', 'Haihui Securities'],
];
const CATEGORIES: Words[] = [
  ['公司研究', 'Company'],
  ['点评', 'Note'],
];
/**
 * As many entries as BROKERS has, so the same remainder gives a broker the same names each time.
 * They hold one, two and four names, parted by a Chinese or a plain comma.
 */
const RESEARCHERS: Words[] = [
  ['周明', 'Ming Zhou'],
  ['沈若兰，赵一帆', 'Ruolan Shen, Yifan Zhao'],
  ['周明,沈若兰,欧阳清远,赵一帆', 'Ming Zhou,Ruolan Shen,Qingyuan Ouyang,Yifan Zhao'],
];

function titleOf({ name, nameEn }: Security, position: number): Words {
  // Positions 1, 6 and 11 get the long title. This has to be asked first, or 1 and 11 would fall
  // to the odd ones below and 6 to the even ones.
  if (position % 5 === 1) {
    return [
      `${name}深度报告：渠道库存回到合理水平，“直营+经销”双轮驱动下，未来三年的利润弹性与分红能力再评估`,
      `${nameEn} in depth: inventories are back to normal, and what "direct sales plus dealers" means for profits and dividends over the next three years`,
    ];
  }
  return position % 2
    ? [`${name}：业绩稳健，维持判断`, `${nameEn}: steady results, view unchanged`]
    : [`${name}：估值回到区间中部`, `${nameEn}: valuation back in the middle of its range`];
}

/**
 * Each script or handler here sets the document's title when it runs, so the title tells whether a
 * page let one through. The image's empty data is no picture, which sets off its onerror; the
 * frame reaches for the title of its parent. The plain link and the form only lead elsewhere.
 */
const HOSTILE_PART = `<script>document.title = 'taken over'</script>
  <img src="data:," onerror="document.title = 'taken over'" alt="">
  <p onclick="document.title = 'taken over'"><a href="javascript:document.title = 'taken over'">原文 / Original</a></p>
  <p><a href="https://www.example.com/report">网站 / Website</a></p>
  <form action="https://www.example.com/login"><button>登录 / Log in</button></form>
  <iframe srcdoc="<script>parent.document.title = 'taken over'</script>"></iframe>`;

/** As publishers write it: tags of every type, one of them five times, tables and headings. */
function bodyOf(security: Security, position: number, language: 0 | 1): string {
  const say = (...words: Words) => words[language];
  const name = say(security.name, security.nameEn);
  const self = `<AI type="6" id="${security.code}">${name}</AI>`;
  const days = pastDays(security).slice(-5);
  const rows = days.map(({ open, high, low, close, previousClose }, index) => {
    const cells = [open, high, low, close, `${((close / previousClose - 1) * 100).toFixed(2)}%`];
    // Counts back from the number of days at hand, so the last row is tradingDay(1) even when the
    // history is shorter than five days. The pattern drops the year: 20260105 becomes 01-05.
    const day = dateText(tradingDay(days.length - index)).replace(/^....(..)/, '$1-');
    return `<tr><td>${day}</td>${cells.map((cell) => `<td class="col_right">${cell}</td>`).join('')}</tr>`;
  });
  // Split at plain commas, so no heading may contain one. The six headings stand over the day and
  // the five cells of each row.
  const columns = say('日期,开盘,最高,最低,收盘,涨跌幅', 'Day,Open,High,Low,Close,Change').split(',');
  // The parm attributes come in three forms: strict JSON, bare keys with single quotes, and one
  // with no companycode at all. JSON.parse alone reads just the first.
  return `
    <h3>${say('投资要点', 'Key points')}</h3>
    <p>${self}${say('近期经营平稳，渠道库存处于合理水平。我们认为，', ' is doing steadily, and its dealers hold no more than they can sell. We expect ')}${self}${say('的盈利能力仍将领先同业，', ' to stay ahead of its peers, ')}<span class="w-text-emphasis">${say('维持此前判断', 'and keep our view')}</span>${say('。', '.')}</p>
    <p>${say('与同业相比，', 'Beside ')}<AI type="7" id="000858.SZ">${say('五粮液', 'Wuliangye')}</AI>${say('和', ' and ')}<AI type="9" id="0700.HK">${say('腾讯控股', 'Tencent')}</AI>${say('的估值，', ', ')}${self}${say('处于历史中枢。相关基金包括', ' stands in the middle of its range. Funds that hold it are the ')}<AI type="10" id="512690.SH">${say('酒ETF', 'Baijiu ETF')}</AI>${say('与', ' and the ')}<AI type="11" id="161725.OF">${say('招商中证白酒指数A', 'China Merchants Baijiu Index A')}</AI>${say('。', '.')}</p>
    <h4>${say('宏观与行业', 'Economy and industry')}</h4>
    <p class="w-p">${say('消费修复仍是主线：', 'Spending goes on recovering: ')}<AI type="4" id="M0000612">${say('CPI同比', 'CPI, year on year')}</AI>${say('温和回升。', ' rises gently. ')}<AI type="26" id="P2041873">${say('周明', 'Ming Zhou')}</AI>${say('在调研中提到，', ' heard on his visits that ')}<AI type="2" id="C1" parm='{"companycode":"C10342","name":"${name}"}'>${say('酒业集团', 'the group')}</AI>${say('与', ' and ')}<AI type="8" id="C2" parm="{companycode:'C20817',name:'${name}'}">${say('销售公司', 'its sales company')}</AI>${say('将继续扩大直营，而', ' will sell more by themselves, while ')}<AI type="2" id="C3" parm="{name:'?'}">${say('经销商联盟', 'the dealers’ union')}</AI>${say('参与', ' takes part in ')}<AI type="3" id="T5">${say('价格协同', 'setting prices')}</AI>${say('。', '.')}</p>
    <h5>${say('近五个交易日', 'The last five sessions')}</h5>
    <table class="zolt_tablestyle_1"><tbody><tr class="zolt_thead">${columns.map((column, index) => `<td${index ? ' class="col_right"' : ''}>${column}</td>`).join('')}</tr>${rows.join('')}</tbody></table>
    ${position === HOSTILE ? HOSTILE_PART : ''}
    <h3>${say('盈利预测', 'Forecast')}</h3>
    <table><thead><tr><th>${say('指标', 'Measure')}</th><th>2025A</th><th>2026E</th><th>2027E</th></tr></thead><tbody>
      <tr><td>${say('营业收入（亿元）', 'Revenue (CNY 100m)')}</td><td>1,741.4</td><td>1,889.6</td><td>2,034.1</td></tr>
      <tr><td>${say('归母净利润（亿元）', 'Net profit (CNY 100m)')}</td><td>862.3</td><td>941.5</td><td>1,020.8</td></tr>
      <tr><td>${say('每股收益（元）', 'Earnings per share (CNY)')}</td><td>68.64</td><td>74.95</td><td>81.26</td></tr>
    </tbody></table>
    <p>${say('我们预计', 'We expect ')}${self}${say('未来三年收入保持高个位数增长，分红比例稳中有升。', ' to grow by high single digits in each of the next three years, and to pay out a little more.')}</p>
    <h3>${say('风险提示', 'Risks')}</h3>
    <p>${say('消费复苏不及预期；行业政策变化；批价波动影响', 'Spending recovers more slowly; rules for the industry change; wholesale prices move what ')}${self}${say('的渠道利润。', ' leaves to its dealers.')}</p>`;
}

/** Within its own ten days; the newest came this morning. */
function dateOf({ code }: Security, position: number): string {
  if (position > 1) {
    // With chance from 0 up to but not including 1, this takes off 0 to 8 days: position 2 falls
    // 12 to 20 trading days back, position 3 falls 22 to 30. The spans don't meet, which keeps the
    // list in order of date.
    const back = position * 10 - Math.floor(9 * chance(`${code} report ${position}`));
    return `${dateText(tradingDay(back))}0830`;
  }
  return `${beijingText().slice(0, 10).replaceAll('-', '')}0830`;
}

const bothOf = (write: (language: 0 | 1) => string): Words => [write(0), write(1)];

/** Oldest first. */
export function reportsOn(security: Security): ResearchReport[] {
  return Array.from({ length: COUNT }, (_, index) => {
    const position = COUNT - index;
    // Worked out once, because its first eight digits also go into the id.
    const date = dateOf(security, position);
    return {
      id: `${security.code}-report-${date.slice(0, 8)}-${position}`,
      date,
      title: titleOf(security, position),
      broker: BROKERS[position % BROKERS.length],
      category: CATEGORIES[position % CATEGORIES.length],
      researchers: RESEARCHERS[position % RESEARCHERS.length],
      medals: [position % 2, 0, 1],
      reads: 1286 + 97 * (position - 2),
      html: bothOf((language) => bodyOf(security, position, language)),
    };
  });
}

/** Links of the terminal write ids in capitals. */
export function findReport(id: string): { report: ResearchReport; others: ResearchReport[] } | undefined {
  // Cuts the id at its marker in either case: 0700.HK-REPORT-20260105-3 leaves 0700.HK.
  const security = findSecurity(id.replace(/-report-.*/i, '').toUpperCase());
  // Newest first from here on, so the others come back in that order; an unknown security gives an
  // empty list and thus undefined.
  const all = security ? reportsOn(security).reverse() : [];
  const report = all.find((one) => one.id.toUpperCase() === id.toUpperCase());
  // Comparing objects works because the report was taken from this very list; a second call of
  // reportsOn would make new ones.
  return report && { report, others: all.filter((one) => one !== report) };
}
