// @vitest-environment jsdom
import { Toast } from 'antd-mobile';
import { act, useRef } from 'react';
import { beforeEach, expect, it, vi } from 'vitest';
import { drawn } from '~/ui/drawn';
import { initTranslations } from '~/i18n/translate';
import type { CitationResult } from './citationApi';
import { HighlightCitation } from './HighlightCitation';

initTranslations('en-US');
// The platform of the tests draws nothing.
Range.prototype.getBoundingClientRect = () => new DOMRect(10, 20, 100, 16);

/** Selections are read after 50 ms, and the mask of a popup comes a frame late. */
const settle = () => new Promise((resolve) => setTimeout(resolve, 70));

/** Answers the traces that were asked for, in order. */
let answers: ((result: CitationResult) => void)[];
const showToast = vi.spyOn(Toast, 'show').mockReturnValue({ close: () => {} });

function Document() {
  const text = useRef<HTMLDivElement>(null);
  return (
    <>
      <p id="outside">elsewhere</p>
      <div ref={text} id="inside" />
      <HighlightCitation containerRef={text} enabled />
    </>
  );
}

async function select(id: string, text?: string) {
  const element = document.getElementById(id)!;
  if (text) element.textContent = text;
  await act(async () => {
    window.getSelection()!.selectAllChildren(element);
    document.dispatchEvent(new Event('selectionchange'));
    await settle();
  });
}
const button = () => document.querySelector<HTMLElement>('.orvex-highlight-citation-fab button');
async function press() {
  await vi.waitFor(() => expect(button()).not.toBeNull());
  await act(async () => {
    button()!.click();
    await settle();
  });
}
const asked = (count: number) => vi.waitFor(() => expect(answers).toHaveLength(count));
const answer = async (at: number, result: CitationResult) => {
  await vi.waitFor(() => expect(answers[at]).toBeDefined());
  await act(async () => answers[at](result));
};
const popup = () => document.querySelector('.orvex-highlight-citation-body')?.textContent;

beforeEach(async () => {
  showToast.mockClear();
  answers = [];
  vi.stubGlobal('fetch', () =>
    new Promise<CitationResult>((resolve) => answers.push(resolve)).then((result) => Response.json(result)),
  );
  await drawn(<Document />);
});

it('offers itself for a passage of the document, up to 1,000 characters', async () => {
  await select('outside');
  expect(button()).toBeNull();
  await select('inside', 'x'.repeat(1001));
  await press();
  expect(answers).toHaveLength(0);
  expect(showToast.mock.lastCall).toMatchObject([{ content: 'Selection must be within 1000 characters' }]);
  await select('inside', 'x'.repeat(1000));
  await press();
  await asked(1);
});

it('shows each passage within what surrounds it', async () => {
  await select('inside', 'Profit rose');
  await press();
  const content = 'a'.repeat(10) + 'PASSAGE' + 'b'.repeat(60);
  await answer(0, {
    zolt_cites: [{}, { traced: [{ index: '0', start: '10', end: 17 }] }],
    evidences: [{ ref: { title: 'Annual report', content } }],
  });
  expect(popup()).toBe(`Annual report${'a'.repeat(10)}PASSAGE${'b'.repeat(50)}`);
  expect(document.querySelector('.orvex-highlight-citation-hl')?.textContent).toBe('PASSAGE');
});

it('says why a trace failed and lets the reader try again', async () => {
  await select('inside', 'Profit rose');
  await press();
  await answer(0, { ok: false, message: '超时' });
  expect(showToast.mock.lastCall).toMatchObject([{ content: '超时' }]);
  expect(button()).not.toBeNull();
});

it('drops the reply of an older trace', async () => {
  await select('inside', 'Profit rose');
  await press();
  await act(() => document.querySelector<HTMLElement>('.adm-mask')!.click());
  await select('inside', 'Costs fell');
  await press();
  await asked(2);
  await answer(0, { ok: false, message: 'late' });
  expect(showToast).not.toHaveBeenCalled();
  await answer(1, { zolt_cites: [] });
  expect(popup()).toBe('No source fragments found');
});
