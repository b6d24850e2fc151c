// @vitest-environment jsdom
import { act } from 'react';
import { Provider } from 'react-redux';
import { expect, it } from 'vitest';
import { drawn } from '~/ui/drawn';
import { appStore } from '~/chat/engine/store/store';
import { initTranslations } from '~/i18n/translate';
import { AnswerLinks } from './AnswerLinks';
import type { ReferenceItem } from './ReferenceItem';

initTranslations('en-US');

const box = document.body;

type Folding = { shareShowAnswerLinks?: boolean };

const show = (sources: { refList?: ReferenceItem[]; suggestList?: ReferenceItem[] }, dev?: Folding) =>
  drawn(
    <Provider store={appStore}>
      <AnswerLinks {...sources} _questionInfo={{ questionIndexID: 'q1', dev }} />
    </Provider>,
  );

const shown = { traceFlag: '1' };
const table = (Question: string, traceFlag = '1') => ({ type: 'Kesh', Question, traceFlag });
const news = (text: string, docIdEncry?: string) => ({ type: 'N', text, docIdEncry, ...shown });
const titles = () => [...box.querySelectorAll('.source-row__title')].map((title) => title.textContent);

it('counts each source that may be seen, once', async () => {
  const refList = [table('A'), table('B', '0'), table('C'), news('not from here')];
  const suggestList = [news('<em>First</em>', '1'), news('Again', '1'), news('Other'), news('Another')];
  await show({ refList, suggestList }, { shareShowAnswerLinks: false });
  expect(box.querySelector('.source-info-text')?.textContent).toBe('The answer is based on 5 sources');
  expect(titles()).toEqual(['A', 'C', 'First', 'Other', 'Another']);
});

it('leaves out research reports that the account does not cover, and sorts by kind', async () => {
  const report = (text: string, vovPermissionFlag?: string) => ({
    type: 'R',
    text,
    vovPermissionFlag,
    ...shown,
  });
  const web = { type: 'WWW', text: 'Web', url: 'https://a.example/', ...shown };
  const suggestList = [web, report('Barred', '0'), report('Open', '1'), report('Free'), news('News')];
  await show({ suggestList }, { shareShowAnswerLinks: false });
  expect(titles()).toEqual(['News', 'Open', 'Free', 'Web']);
});

it('is folded until the reader unfolds it, and stays as they left it', async () => {
  await show({ suggestList: [news('News')] });
  expect(titles()).toEqual([]);
  await act(() => box.querySelector('button')!.click());
  expect(titles()).toEqual(['News']);
  await show({ suggestList: [news('News')] }, { shareShowAnswerLinks: true });
  expect(titles()).toEqual([]);
});

it('draws nothing without sources', async () => {
  await show({ suggestList: [{ type: 'N', text: 'Hidden', traceFlag: '0' }] });
  expect(box.querySelector('div')?.innerHTML).toBe('');
});
