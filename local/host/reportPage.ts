import { barButton, drawBar } from './bar';
import { localHost, recorded } from './calls';
import { layerGlobals } from './layers';
import { choices, nameBrowser, platform } from './model';
import { followPhone, readPhone } from './phone';
import { goBack, zlobjectMembers } from './zlobject';

/** How the phone shows a research report: a page of ours below its own bar, which it fills and then follows. */

const VERSION = '26.9.2';
const BAR = 44;
/** So far from the end the reader will soon want more. */
const NEAR = 300;

interface ReportPage {
  renderQelm: (html: string, id: string, language: string, reads: string) => void;
  setFontSize: (level: string) => void;
  setQelmRelatedData: (page: number, reports: string) => void;
  refreshQelmRelatedData: () => void;
  sendQelmFunction: (top: number, bottom: number) => void;
}
const page = window as unknown as ReportPage;

const language = (choices.get('lang') ?? readPhone().settings['i18n.locale']).startsWith('en') ? 'en' : '';

async function ask<Answer>(path: string, query = ''): Promise<Answer> {
  const reply = await fetch(`/local/host/reports${path}?lang=${language}${query}`);
  if (!reply.ok) throw new Error(`${path}: HTTP ${reply.status}`);
  return (await reply.json()) as Answer;
}

function tellWhatShows(): void {
  page.sendQelmFunction(BAR, innerHeight);
  const { scrollHeight, scrollTop } = document.documentElement;
  if (scrollHeight - scrollTop - innerHeight < NEAR) page.refreshQelmRelatedData();
}

async function deliverRelated(number: number, size: number, id: string): Promise<void> {
  const related = `/${encodeURIComponent(id)}/related`;
  const reports = await ask(related, `&page=${number}&size=${size}`).catch(() => []);
  page.setQelmRelatedData(number, JSON.stringify(reports));
  tellWhatShows();
}

async function show(): Promise<void> {
  const wanted = choices.get('report') ?? (await ask<string[]>('')).at(-2) ?? '';
  const report = ask<{ id: string; html: string; reads: number }>(`/${encodeURIComponent(wanted)}`);
  const { id, html, reads } = await report;
  page.renderQelm(html, id, language, String(reads));
}

nameBrowser(VERSION);
Object.assign(window, {
  __localHost: localHost,
  ...layerGlobals,
  zlobject: recorded({
    ...zlobjectMembers(platform, VERSION, false),
    getQelmRelatedData: (number: number, size: number, id: string) =>
      void setTimeout(() => void deliverRelated(number, size, id), 200),
  }),
});
followPhone();

const sizes = ['least', 'small', 'normal', 'large', 'max'].map((level, place) => {
  const button = barButton('A', level, () => page.setFontSize(level));
  button.style.fontSize = `${13 + 3 * place}px`;
  return button;
});
const back = barButton('‹', 'back', goBack);
back.style.marginRight = 'auto';

addEventListener('DOMContentLoaded', () => {
  drawBar(back, ...sizes);
  document.body.style.paddingTop = `${BAR}px`;
  addEventListener('scroll', tellWhatShows, { passive: true });
  void show();
});
