import { expect, it, vi } from 'vitest';
import type { Connector } from './Connector';
import { type ConnectorAuthState, runConnectorAuthorization } from './runConnectorAuthorization';

const PAGE = 'https://provider.example/consent';
const notes: Connector = { connectorCode: 'notes', auth: { type: 'OAUTH2' } };
const feishu: Connector = {
  connectorCode: 'feishu',
  auth: { type: 'OAUTH2', mode: 'CUSTOM', provider: 'feishu' },
};
const connected = (connector: Connector, enabled = true) => ({
  ...connector,
  user: { connected: true, enabled },
});

/** A platform that answers as told, a window, and a clock that moves with each pause. */
function setUp(connector: Connector, { lists = [[connected(connector)]] as Connector[][] } = {}) {
  const clock = { time: 1_000_000 };
  const window = { closed: false };
  const abort = new AbortController();
  const api = {
    list: vi.fn(async () => lists.shift() ?? []),
    enable: vi.fn(async () => ({})),
    authorize: vi.fn(async () => ({ authorizeUrl: PAGE })),
    startFeishu: vi.fn(async () => ({
      registrationId: 'r1',
      launchUrl: PAGE,
      expireAt: 'soon',
      expireIn: 0,
    })),
    feishuStatus: vi.fn(async () => ({ status: 'SUCCESS', phase: 'SAVED', appId: 'app' })),
    authorizeFeishu: vi.fn(async () => ({ authorizeUrl: PAGE })),
  };
  const navigate = vi.fn();
  const saved: ConnectorAuthState[] = [];
  const options = {
    connector,
    api,
    transport: { navigate, closed: () => window.closed },
    signal: abort.signal,
    redirectUrl: 'https://page.example/#/back',
    save: (state: ConnectorAuthState) => saved.push(state),
    now: () => clock.time,
    wait: async (milliseconds: number) => {
      clock.time += milliseconds;
    },
  };
  return { clock, window, abort, api, navigate, saved, options };
}

it('waits until the platform has connected it', async () => {
  const { options, navigate, saved, api } = setUp(notes, { lists: [[notes], [], [connected(notes)]] });
  await expect(runConnectorAuthorization(options)).resolves.toEqual(connected(notes));
  expect(navigate.mock.calls).toEqual([[PAGE]]);
  expect(saved.map(({ phase }) => phase)).toEqual(['connected']);
  expect(api.list).toHaveBeenCalledTimes(3);
});

it('registers an application first, and switches on what comes back off', async () => {
  const { options, navigate, saved, api } = setUp(feishu, { lists: [[connected(feishu, false)]] });
  await expect(runConnectorAuthorization(options)).resolves.toEqual(connected(feishu, false));
  expect(saved.map(({ phase }) => phase)).toEqual(['registration', 'authorize', 'connected']);
  expect(saved[0].deadline).toBe(1_600_000);
  expect(navigate).toHaveBeenCalledTimes(2);
  expect(api.enable.mock.calls).toEqual([['feishu']]);
});

it('asks one last time after the window has closed', async () => {
  const { options, window, api } = setUp(notes);
  // Closed after consent, while a list of before is on its way.
  api.list.mockImplementationOnce(async () => {
    window.closed = true;
    return [notes];
  });
  await expect(runConnectorAuthorization(options)).resolves.toEqual(connected(notes));

  const refused = setUp(notes, { lists: [] });
  refused.window.closed = true;
  await expect(runConnectorAuthorization(refused.options)).rejects.toThrow('Authorization window closed');
});

it('goes on where a saved one stands', async () => {
  const { options, api, navigate } = setUp(notes);
  const resume = { connectorCode: 'notes', deadline: 1_100_000, phase: 'connected', feishu: false } as const;
  await expect(runConnectorAuthorization({ ...options, resume })).resolves.toEqual(connected(notes));
  expect(api.authorize).not.toHaveBeenCalled();
  expect(navigate).not.toHaveBeenCalled();
  const late = { ...resume, deadline: 1_000_000 };
  await expect(runConnectorAuthorization({ ...options, resume: late })).rejects.toThrow(
    'Authorization expired',
  );
});

it.each(['javascript:alert(1)', 'https://me:secret@provider.example/', '/consent', ''])(
  'never opens "%s"',
  async (authorizeUrl) => {
    const { options, api, navigate } = setUp(notes);
    api.authorize.mockResolvedValue({ authorizeUrl });
    await expect(runConnectorAuthorization(options)).rejects.toThrow('Invalid authorization URL');
    expect(navigate).not.toHaveBeenCalled();
  },
);

it('ends what hangs, what is cancelled, and what is another user’s', async () => {
  vi.useFakeTimers();
  const hanging = setUp(notes);
  hanging.api.authorize.mockReturnValue(new Promise(() => undefined));
  const resume = {
    connectorCode: 'notes',
    deadline: hanging.clock.time + 10_000,
    phase: 'start',
    feishu: false,
  } as const;
  const ended = expect(runConnectorAuthorization({ ...hanging.options, resume })).rejects.toThrow(
    'Authorization request expired',
  );
  await vi.advanceTimersByTimeAsync(10_000);
  await ended;

  const left = setUp(notes);
  left.api.authorize.mockReturnValue(new Promise(() => undefined));
  const cancelled = expect(runConnectorAuthorization(left.options)).rejects.toThrow('Cancelled');
  left.abort.abort();
  await cancelled;
  expect(vi.getTimerCount()).toBe(0);
  vi.useRealTimers();

  const { options, api } = setUp(notes);
  await expect(runConnectorAuthorization({ ...options, sameUser: () => false })).rejects.toThrow('Cancelled');
  expect(api.authorize).not.toHaveBeenCalled();
});
