// @vitest-environment jsdom
import { Provider } from 'react-redux';
import { MemoryRouter } from 'react-router';
import { expect, it, vi } from 'vitest';
import { drawn } from '~/ui/drawn';
import { appStore } from '~/chat/engine/store/store';
import { MarkdownContent } from './MarkdownContent';

it('links sources and names once the answer is complete', async () => {
  window.zlobject = { shellreq: () => 's1' } as unknown as typeof window.zlobject;
  const moutai = { entity: '茅台', startIndex: 0, endIndex: 1, id: '600519.SH', type: 'stockCN' };
  const fetch = vi.fn(async () =>
    Response.json({ status: '0', zoltNerPlugInfo: { succeed: true, data: [[moutai]] } }),
  );
  vi.stubGlobal('fetch', fetch);

  const refList = [{ type: 'N', text: 'News' }];
  const tree = { children: [{ id: 'links', componentName: 'A2A.AnswerLinks', properties: { refList } }] };
  const answer = { current: tree, subscribe: () => () => undefined };
  const draw = (text: string[], taskState: string) =>
    drawn(
      <Provider store={appStore}>
        <MemoryRouter initialEntries={['/zoltGPT/true']}>
          <MarkdownContent text={text} taskState={taskState} _nerEligible _state={answer} />
        </MemoryRouter>
      </Provider>,
    );

  await draw(['茅台上', '涨【1(0'], 'working');
  expect(document.body.textContent).toBe('茅台上涨');
  await draw(['茅台上', '涨【1(0', ',10)】。'], 'working');
  expect(document.body.textContent).toBe('茅台上涨。');
  expect(fetch).not.toHaveBeenCalled();

  await draw(['茅台上', '涨【1(0', ',10)】。'], 'completed');
  expect(document.querySelectorAll('.localhost-url-news')).toHaveLength(1);
  expect(document.querySelector('.ner-item')!.textContent).toBe('茅台');
});
