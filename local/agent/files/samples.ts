import { findSecurity } from '../../market/securities';
import { ofKind } from '../writing/facts';
import { gb18030 } from './gb18030';
import { annualReport } from './pdf';
import { candlePicture } from './picture';
import { presentation } from './presentation';
import type { ProjectFile } from './projectFile';
import { reportOn } from './report';
import { strangeDocument, wordDocument } from './wordDocument';
import { type Cell, workbook } from './workbook';

const ROWS = 10_000;
const COLUMNS = 80;
const moutai = () => findSecurity('600519.SH')!;

const dayOf = (index: number) => new Date(Date.UTC(2026, 0, 5 + (index % 20)));

/** A fund's holdings: codes that begin with zeros, dates, shares, and a row that is blank. */
function holdings(): Buffer {
  const shares = ofKind('cn');
  const row = (index: number): Cell[] => {
    const { name, previousClose } = shares[index % shares.length];
    const code = String(index + 1).padStart(6, '0');
    const figures = Array.from({ length: COLUMNS - 5 }, (_, column) => (index + 1) * (column + 1));
    return [code, name, { date: dayOf(index) }, { share: 0.0123 }, previousClose, ...figures];
  };
  const columns = ['代码', '名称', '日期', '占比', '现价'];
  const names = Array.from({ length: COLUMNS }, (_, index) => columns[index] ?? `指标${index - 4}`);
  const total = { share: 0.9 };
  return workbook([
    {
      name: '持仓',
      rows: [names, row(0), [], ...Array.from({ length: ROWS - 3 }, (_, index) => row(index + 1))],
    },
    {
      name: '行业分布',
      rows: [
        ['行业', '占比'],
        ['食品饮料', total],
        ['现金', { share: 0.1 }],
      ],
    },
    { name: '说明', rows: [['数据为演示用途']] },
  ]);
}

/** What a trading desk exports: breaks and commas within quotes. */
const trades = () =>
  gb18030(
    [
      '代码,名称,日期,价格,备注',
      '000001,平安银行,2026-01-05,11.50,"分两笔成交，\n均价含费用"',
      '000858,五粮液,2026-01-06,"1,234.50","客户称""尽快"""',
      '600519,贵州茅台,2026-01-07,1500.00,',
    ].join('\r\n'),
  );

const LOG_BYTES = 2 * 1024 * 1024;
const log = () => {
  const line = '2026-01-05 09:30:00 INFO 行情连接正常，收到一次推送\n';
  return Buffer.from(line.repeat(Math.ceil(LOG_BYTES / Buffer.byteLength(line)))).subarray(0, LOG_BYTES);
};

/** Old Word files may hold this plain form; letters beyond Latin are written as numbers. */
const minutes = () => {
  const text = [...'会议纪要：下周复核持仓。'].map((character) => `\\u${character.charCodeAt(0)}?`).join('');
  return `{\\rtf1\\ansi ${text}\\par}`;
};

const page =
  '<!DOCTYPE html><meta charset="utf-8"><title>网页</title><style>h1{color:#2277a2}</style><h1>静态内容</h1><p id="run">脚本没有运行</p><img src="https://pictures.example/spy.png" alt="外部图片"><script>document.getElementById("run").textContent = "脚本运行了"</script>';

const office = 'application/vnd.openxmlformats-officedocument';

/** One file of each kind, as difficult as real ones are. */
const samples: Record<string, [type: string, make: () => string | Buffer]> = {
  '年度报告.pdf': ['application/pdf', () => annualReport(300)],
  '持仓明细.xlsx': [`${office}.spreadsheetml.sheet`, holdings],
  '成交记录.csv': ['text/csv', trades],
  '研究简报.docx': [
    `${office}.wordprocessingml.document`,
    () => wordDocument(reportOn(moutai(), 'zh'), candlePicture(moutai())),
  ],
  '外来.docx': [`${office}.wordprocessingml.document`, strangeDocument],
  '路演.pptx': [
    `${office}.presentationml.presentation`,
    () => presentation(['投资者路演', '经营情况', '问答']),
  ],
  '纪要.doc': ['application/msword', minutes],
  '日志.log': ['text/plain', log],
  '说明.txt': ['text/plain', () => gb18030('本目录的文件用于演示，数据并非真实。')],
  '网页.html': ['text/html; charset=utf-8', () => page],
  'K线.png': ['image/png', () => candlePicture(moutai())],
};

export const SAMPLE_FOLDER = '样例';
export const sampleNames = Object.keys(samples);

const made = new Map<string, ProjectFile>();

/** Made when somebody first asks, since some take a second. */
export function sampleFile(name: string): ProjectFile | undefined {
  const known = made.get(name);
  if (known || !Object.hasOwn(samples, name)) return known;
  const [type, make] = samples[name];
  const file = { type, body: make() };
  made.set(name, file);
  return file;
}
