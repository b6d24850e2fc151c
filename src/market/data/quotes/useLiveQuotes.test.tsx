// @vitest-environment jsdom
import i18next from 'i18next';
import { act, useEffect } from 'react';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { drawn } from '~/ui/drawn';
import { initTranslations } from '~/i18n/translate';
import { installDataClient } from '../client/dataClient.fixture';
import { ActivePane } from '../panes/ActivePane';
import { useLiveQuotes } from './useLiveQuotes';

let client: ReturnType<typeof installDataClient>;
let shown: ReturnType<typeof useLiveQuotes>;

function Screen({ codes }: { codes: string[] }) {
  const live = useLiveQuotes(codes);
  useEffect(() => {
    shown = live;
  });
  return null;
}

const show = (...codes: string[]) => drawn(<Screen codes={codes} />);
const [first, second] = [[{ zoltcode: 'A.SH' }], [{ zoltcode: 'B.SH' }]];

beforeEach(() => {
  initTranslations('zh-CN');
  vi.stubGlobal('fetch', async () => new Response('{"sessionId":"key"}'));
  vi.spyOn(console, 'log').mockReturnValue();
  client = installDataClient();
});
afterEach(async () => {
  window.history.replaceState(null, '', '/');
});

it('shows a snapshot, then every push; a failed one leaves the rows', async () => {
  await show();
  expect(shown.status).toBe('idle');
  await show('a"b', ' A"B ', '');
  expect(shown.status).toBe('connecting');
  const { statement, options } = client.queries[0];
  expect(statement).toMatch(
    /^QVSELECT ROW 1 TO 1 ZOLTCODE, NAME, .*, TIME ZCODES \("A""B"\) LATENCY\(500 MS\)$/,
  );
  expect(options).toMatchObject({ hqEnable: true, formatType: 'list', timeout: 15000, langId: 0 });

  await act(async () => client.queries[0].push([]));
  expect(shown).toMatchObject({ status: 'live', rows: [] });
  expect(client.queries[0].isDestroyed).toBe(true);
  const [subscription] = client.subscriptions;
  expect(subscription.statement).toBe(statement);
  await act(async () => subscription.push(first));
  await act(async () => subscription.push([]));
  expect(shown).toMatchObject({ isLive: true, rows: first });
  await act(async () => subscription.fail(' busy '));
  expect(shown).toMatchObject({ status: 'fallback', rows: first, error: 'busy', isLive: false });
  await act(async () => subscription.push(second));
  expect(shown).toMatchObject({ status: 'live', rows: second, error: '' });
});

it('starts anew for other codes and another language, and drops what comes late', async () => {
  await show('A.SH');
  await show('B.SH');
  await act(async () => client.queries[0].push(first));
  expect(shown.status).toBe('connecting');
  await act(async () => client.queries[1].push(second));
  // The first feed had opened its subscription by then.
  expect(client.subscriptions.map(({ isDestroyed }) => isDestroyed)).toEqual([true, false]);

  window.history.replaceState(null, '', '/?lang=en');
  await act(async () => void (await i18next.changeLanguage('en-US')));
  expect(client.subscriptions[1].isDestroyed).toBe(true);
  expect(client.queries[2].statement).toContain("OPTION(LANGUAGE = 'EN') LATENCY(");
  expect(client.queries[2].options.langId).toBe(1);
  await act(async () => client.queries[2].fail(''));
  expect(shown).toMatchObject({ status: 'fallback', rows: second, error: 'query status=1' });
});

it('asks for nothing without the library', async () => {
  delete window.HalvoWebDataClient;
  await show('A.SH');
  expect(shown).toMatchObject({ status: 'disabled', rows: [] });
});

it('tries a failed start again by itself, but not what the gateway has refused', async () => {
  vi.useFakeTimers();
  vi.mocked(client.library.initWebDataClient).mockResolvedValueOnce(false);
  await show('A.SH');
  expect(shown).toMatchObject({ status: 'fallback', error: 'initWebDataClient returned false' });
  expect(client.queries).toHaveLength(0);
  await act(async () => void (await vi.advanceTimersByTimeAsync(2000)));
  await act(async () => client.queries[0].push(first));
  expect(shown).toMatchObject({ status: 'live', rows: first });

  await show('B.SH');
  await act(async () => client.queries[1].fail('no such column'));
  await act(async () => void (await vi.advanceTimersByTimeAsync(60_000)));
  expect(shown).toMatchObject({ status: 'fallback', error: 'no such column' });
  expect(client.queries).toHaveLength(2);
  vi.useRealTimers();
});

it('shares one subscription among screens, and draws nothing in a hidden pane', async () => {
  const show2 = (active: boolean, both = true) =>
    drawn(
      <>
        <ActivePane active={active}>
          <Screen codes={['A.SH']} />
        </ActivePane>
        {both && <Screen codes={['a.sh']} key="other" />}
      </>,
    );
  await show2(true, false);
  await act(async () => client.queries[0].push([]));
  await show2(false);
  await act(async () => client.queries[1].push([]));
  expect(client.subscriptions).toHaveLength(1);
  await act(async () => client.subscriptions[0].push(first));
  await show2(false, false);
  expect(client.subscriptions[0].isDestroyed).toBe(false);

  await act(async () => client.subscriptions[0].push(second));
  expect(shown.rows).toEqual([]);
  await show2(true, false);
  expect(shown.rows).toEqual(second);
});
