/*
 * Turns a creative into the HTML that a client opens. creativePage looks up the creative's layout
 * by name, lets that function write the body from the creative's name, description and points, and
 * wraps the result in a shared head, style and footer. The small builders return strings and keep
 * no state, so the same creative gives the same page again. Points are plain strings, and each
 * layout splits them in its own way, so their wording must suit the layout. creativePicture serves
 * the drawings that the photos layout links to by number.
 */
import type { Creative } from './creatives';

/**
 * Mostly styles bare tags, so layouts need few classes: "up" colours the fund's figures and
 * "marked" the calendar's days. The poster brings further rules of its own.
 */
const STYLE = `*{box-sizing:border-box}
body{margin:0;font:16px/1.7 -apple-system,"PingFang SC","Noto Sans CJK SC",sans-serif;color:#1d2433;background:#f4f6fa}
header{padding:36px 20px 28px;color:#fff;background:linear-gradient(135deg,#1f4fd8,#15307f)}
h1{margin:0 0 8px;font-size:26px;line-height:1.3}header p{margin:0;opacity:.85}
section{margin:12px;padding:16px;border-radius:12px;background:#fff}
h2{margin:0 0 6px;font-size:18px}section p{margin:0}a{color:#1f4fd8}
table{width:100%;border-collapse:collapse;text-align:center}td,th{padding:8px 0;border-bottom:1px solid #e8ebf2}
.up{color:#d6342c}.marked{border-radius:8px;color:#fff;background:#1f4fd8}
label{display:block;padding:10px 0}input{width:20px;height:20px;margin:0 10px 0 0;vertical-align:-4px}
img,canvas,svg{display:block;width:100%;border-radius:8px}
footer{padding:20px;color:#7a8296;font-size:12px;text-align:center}`;

const hero = ({ name, description }: Creative) => `<header><h1>${name}</h1><p>${description}</p></header>`;

/**
 * Without a text the inner expression gives an empty string, so no empty paragraph is left below
 * the title.
 */
const section = (title: string, text = '') =>
  `<section><h2>${title}</h2>${text && `<p>${text}</p>`}</section>`;

/** "Title: text", parted by the Chinese colon. */
const pointSection = (point: string) => {
  // Only the first two parts are used. A point without the colon leaves text undefined, and
  // section then falls back to its default and shows the title alone.
  const [title, text] = point.split('：');
  return section(title, text);
};

/**
 * The guide puts this twice into each chapter, so its page grows with the number of points.
 */
const ANSWER = `没有一个答案适合所有人，但有一条顺序适合大多数人：先留够六个月的开销，再还清利息高的欠款，然后才轮到投资。
拿不准的时候，把金额写下来，把要用钱的日子写在旁边，答案往往就清楚了。`;

/** Several screens long, with links to its own chapters and one to another page. */
const guide = ({ points }: Creative) =>
  `<section><h2>目录</h2>${points
    .map((point, place) => `<p><a href="#q${place + 1}">${place + 1}. ${point}</a></p>`)
    .join('')}</section>${points
    .map(
      (point, place) =>
        `<section id="q${place + 1}"><h2>${place + 1}. ${point}</h2><p>${ANSWER}</p><p>${ANSWER}</p></section>`,
    )
    .join('')}<section><a href="901.html">下一篇：四季度资产配置手册</a></section>`;

/** Grows year by year, then rests. */
const CURVE = `<section><canvas width="640" height="400"></canvas></section><script>
const canvas = document.querySelector('canvas'), pen = canvas.getContext('2d');
function draw(time) {
  const years = Math.min(time / 100, 30);
  pen.fillStyle = '#eef3ff'; pen.fillRect(0, 0, 640, 400);
  pen.fillStyle = '#1f4fd8';
  for (let year = 0; year < years; year += 1) {
    const height = 12 * 1.12 ** year;
    pen.fillRect(20 + year * 20, 380 - height, 14, height);
  }
  if (years < 30) requestAnimationFrame(draw);
}
requestAnimationFrame(draw);
</script>`;

/**
 * Each point is a day, a space and an event. The day is a plain number from 1 to 30 without a
 * leading zero, because it is compared as text with the cells' own numbers.
 */
function calendar({ points }: Creative): string {
  // Only the first two pieces of a point count, so an event must hold no space. Of two points for
  // one day the later one wins.
  const events = new Map(points.map((point) => point.split(' ') as [string, string]));
  // Five full weeks of seven cells, the first day under Monday. Cells 31 to 35 stay in the table
  // but are left blank, which keeps the last row complete.
  const days = Array.from({ length: 35 }, (_, place) => `${place + 1}`);
  const cell = (day: string) =>
    `<td${events.has(day) ? ' class="marked"' : ''}>${Number(day) > 30 ? '' : day}</td>`;
  const weeks = [0, 7, 14, 21, 28].map(
    (start) =>
      `<tr>${days
        .slice(start, start + 7)
        .map(cell)
        .join('')}</tr>`,
  );
  // Below the table the events follow in the order of the points, not sorted by day.
  const list = [...events].map(([day, event]) => section(`${day}日`, event));
  return `<section><table><tr><th>一<th>二<th>三<th>四<th>五<th>六<th>日</tr>${weeks.join('')}</table></section>${list.join('')}`;
}

/**
 * The figures are derived from the id, so they stay the same for a creative: 901 gives 901 % 9 + 3
 * = 4, thus +4.2%, then +16.6% and -7.1%. The line drawn below them is the same for all funds.
 */
const fund = ({ id, points }: Creative) => `<section><table>
<tr><th>近一年<th>近三年<th>最大回撤</tr>
<tr class="up"><td>+${(id % 9) + 3}.2%<td>+${(id % 13) + 12}.6%<td>-${(id % 7) + 2}.1%</tr></table>
<svg viewBox="0 0 300 110"><path fill="none" stroke="#1f4fd8" stroke-width="3"
d="M0 95 L40 80 L80 86 L120 60 L160 66 L200 40 L240 48 L300 12"/></svg></section>
${points.map((point) => section(point)).join('')}`;

const list = ({ points }: Creative) =>
  `<section>${points.map((point) => `<label><input type="checkbox">${point}</label>`).join('')}</section>`;

/** Its pictures stand beside it, each at an address of its own. */
const photos = ({ points }: Creative) =>
  points
    .map((point, place) => {
      // Here both parts go straight into the markup with no default for the text, so each point
      // needs its colon.
      const [title, text] = point.split('：');
      // Numbers start at 1, as creativePicture expects. The address is relative, so it resolves
      // against the folder of the page itself.
      return `<section><img src="pictures/${place + 1}.svg" alt="${title}"><h2>${title}</h2><p>${text}</p></section>`;
    })
    .join('');

/** The first part is as high as the window. */
const poster = ({ name, points }: Creative) => `<style>
.poster{display:grid;min-height:100vh;padding:40px 24px;place-content:center;color:#fff3d6;text-align:center;
background:radial-gradient(circle at 50% 30%,#d6453a,#7d1414)}</style>
<div class="poster"><h1>${name}</h1>${points.map((point) => `<p>${point}</p>`).join('')}</div>
${section('随时找我', '有任何问题，点开对话就能问。')}`;

/**
 * The keys are the values that a creative's layout may have. "none" is absent on purpose of the
 * lookup: it yields undefined, and creativePage then answers undefined too.
 */
const layouts: Record<string, (creative: Creative) => string> = {
  guide: (creative) => hero(creative) + guide(creative),
  curve: (creative) => hero(creative) + CURVE + creative.points.map((point) => section(point)).join(''),
  calendar: (creative) => hero(creative) + calendar(creative),
  fund: (creative) => hero(creative) + fund(creative),
  list: (creative) => hero(creative) + list(creative),
  photos: (creative) => hero(creative) + photos(creative),
  // Points are split into title and text here, while curve and fund use a whole point as the
  // title.
  note: (creative) => hero(creative) + creative.points.map(pointSection).join(''),
  poster,
};

/** What a client sees; undefined for a creative that has no page yet. */
export const creativePage = (creative: Creative): string | undefined =>
  layouts[creative.layout] &&
  `<!doctype html>
<html lang="zh-CN"><head><meta charset="utf-8"><meta name="viewport" content="width=device-width, initial-scale=1">
<title>${creative.name}</title><style>${STYLE}</style></head>
<body>${layouts[creative.layout](creative)}
<footer>以上内容仅供参考，<br>不构成投资建议。</footer></body></html>`;

/**
 * Drawn over the sky and grass of creativePicture, so coordinates must fit 640 by 360. Place 1
 * takes the first; 0 or 4 finds none and gives undefined.
 */
const SCENES = [
  '<circle cx="250" cy="150" r="70" fill="#3f8f4f"/><circle cx="390" cy="130" r="90" fill="#57a866"/>',
  '<circle cx="320" cy="190" r="110" fill="#fff"/><circle cx="320" cy="190" r="70" fill="#f0a63a"/>',
  '<path fill="#b4674a" d="M200 320V170l120-90 120 90v150z"/><path fill="#fff" d="M290 320v-80h60v80z"/>',
];

/** From a page with pictures: a garden, a meal, a house. */
export const creativePicture = (place: number): string | undefined =>
  SCENES[place - 1] &&
  `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 640 360" width="640" height="360">
<rect width="640" height="360" fill="#cfe6f7"/><rect y="300" width="640" height="60" fill="#a9cf9b"/>${SCENES[place - 1]}</svg>`;
