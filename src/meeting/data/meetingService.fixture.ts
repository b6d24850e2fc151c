import { vi } from 'vitest';

interface Request {
  path: string;
  body: Record<string, unknown>;
  token: string;
}

type Answer = (body: Record<string, unknown>, request: Request) => unknown;

/**
 * A phone with its session, user and storage, and the meeting service behind `fetch`. What a path answers is set by its
 * last part; without an answer it succeeds with an empty list.
 */
export function meetingService(answers: Record<string, Answer> = {}) {
  const phone = { session: 'one', userid: 'lin', storage: {} as Record<string, string> };
  const requests: Request[] = [];
  const refreshSession = vi.fn();
  window.zlobject = {
    refreshSession,
    shellreq: (command) =>
      command.includes('getuserinfo') ? JSON.stringify({ userid: phone.userid }) : phone.session,
    getData: (space, key) => phone.storage[`${space}:${key}`] ?? '',
    saveData: (space, key, value) => {
      phone.storage[`${space}:${key}`] = value;
    },
  };
  vi.stubGlobal('fetch', async (url: string, { headers, body }: RequestInit = {}) => {
    const { usertoken = '' } = Object.fromEntries(new Headers(headers));
    const request = { path: url, body: JSON.parse(String(body ?? '{}')), token: usertoken };
    requests.push(request);
    const name = url.split('/').at(-1)!;
    const usual = name === 'loginByMcpSession' ? { authToken: `token of ${phone.session}` } : { list: [] };
    const answer = answers[name] ? await answers[name](request.body, request) : { code: 0, data: usual };
    return answer instanceof Response ? answer : Response.json(answer);
  });
  return {
    phone,
    answers,
    refreshSession,
    /** What was asked, by the last part of each path. */
    asked: (name: string) => requests.filter(({ path }) => path.endsWith(`/${name}`)),
    close: () => {
      delete window.zlobject;
      vi.unstubAllGlobals();
    },
  };
}
