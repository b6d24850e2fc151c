// @vitest-environment jsdom
import { act, type ComponentProps } from 'react';
import { Provider } from 'react-redux';
import { MemoryRouter, useLocation } from 'react-router';
import { beforeAll, beforeEach, expect, it, vi } from 'vitest';
import { drawn } from '~/ui/drawn';
import { a2aActions } from '~/chat/engine/store/a2aSlice';
import { appStore } from '~/chat/engine/store/store';
import { initTranslations } from '~/i18n/translate';
import { QuestionBlock } from './QuestionBlock';
import type { QuestionFile } from './questionFile';

const toast = vi.hoisted(() => vi.fn());
vi.mock('antd-mobile', () => ({ Toast: { show: toast } }));

const page = document.body;
/** Pages that the host was asked for. */
let pages: string[];
/** What the document service says about a file. */
let reply: unknown;

const Path = () => <output>{useLocation().pathname}</output>;

beforeAll(() => {
  vi.stubGlobal('fetch', async () => new Response(JSON.stringify(reply)));
  initTranslations('en-US');
});
beforeEach(() => {
  pages = [];
  window.zlobject = {
    shellreq: (command) => {
      const { operate, data } = JSON.parse(command);
      if (operate === 'pagejump') pages.push(data.functionid);
    },
  };
});

const draw = (props: Partial<ComponentProps<typeof QuestionBlock>>) =>
  drawn(
    <Provider store={appStore}>
      <MemoryRouter>
        <QuestionBlock taskId="t1" {...props} />
        <Path />
      </MemoryRouter>
    </Provider>,
  );

const skills = [{ skillId: '1', nameCn: '研报' }];
const tags = () => Array.from(page.querySelectorAll('.orvex-skill-tag'), (tag) => tag.textContent).join();

it('names the chosen skills, unless the text does', async () => {
  await draw({ question: '你好', selectedSkills: skills });
  expect(tags()).toBe('研报');
  await draw({ question: '用{技能：行情}', selectedSkills: skills });
  expect(tags()).toBe('行情');
});

const user = { docType: '0', fileId: '7' };

it.each<[string, QuestionFile, unknown, string]>([
  ['a file of the user', { ...user, name: 'a.pdf' }, { result: true }, 'OrvexBoxWebJumpCommand'],
  ['no file without the right to it', { ...user, name: 'a.pdf' }, { result: false }, 'No permission'],
  ['a picture', { name: 'a.PNG', fileLink: '/a.png' }, {}, 'OrvexBoxWebJumpCommand'],
  ['a research report', { type: 'QELM', docId: '9', fileName: 'Report' }, {}, '80000001'],
])('opens %s', async (_name, file, answer, target) => {
  reply = answer;
  await draw({ file });
  const item = page.querySelector<HTMLElement>('.doc-item')!;
  // The second tap means the same file.
  await act(async () => [1, 2].forEach(() => item.click()));
  await vi.waitFor(() =>
    expect([...pages, ...toast.mock.calls.flat().map(({ content }) => content)]).toEqual([target]),
  );
  toast.mockClear();
});

it('shows the picture of a screenshot, then opens it', async () => {
  reply = { data: ['QUJD'] };
  await draw({ files: [{ file: { fileId: '7', origin: 'snap', name: 'a.png' } as QuestionFile }] });
  await vi.waitFor(() => expect(page.querySelector('img')?.src).toBe('data:image/jpeg;base64,QUJD'));
  await act(async () => page.querySelector<HTMLElement>('.doc-item')!.click());
  expect(page.querySelector('output')?.textContent).toBe('/orvxePreviewPictures');
  expect(appStore.getState().a2a.imgUrlBase64.base64).toMatch(/QUJD$/);
});

it('tells what a file is', async () => {
  const about = async (file: QuestionFile) => {
    await draw({ file });
    return page.querySelector('.doc-item')?.textContent;
  };
  expect(await about({ name: 'report.final.docx', extraInfo: '{"fileSize":2048}' })).toBe(
    'report.final.docxDOCX · 2.00 KB',
  );
  expect(await about({ fileName: 'News', type: 'NEWS', extraInfo: '{' })).toBe('NewsWEB');
});

it('can be chosen for sharing once its answer is there', async () => {
  appStore.dispatch(a2aActions.setShowShareFlag(true));
  await draw({ itemIsloading: true });
  expect(page.querySelector('[role=checkbox]')).toBeNull();
  await draw({});
  await act(async () => page.querySelector<HTMLElement>('[role=checkbox]')!.click());
  expect(page.querySelector('[role=checkbox]')?.getAttribute('aria-checked')).toBe('true');
  expect(appStore.getState().a2a.shareQAIdList).toEqual(['t1']);
});
