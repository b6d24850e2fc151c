// @vitest-environment jsdom
import { afterEach, expect, it, vi } from 'vitest';
import { initTranslations } from '~/i18n/translate';
import { requestSpeech } from './requestSpeech';

initTranslations('zh-CN');
afterEach(() => void vi.unstubAllGlobals());

/**
 * An empty type stands for an answer whose format can't be recognised.
 */
const sound = (type: string, status = 200) =>
  new Response('x', { status, headers: { 'content-type': type } });
/**
 * Aborted from the start. The stubbed fetch ignores it and answers all the same, so the check
 * after the response has to notice.
 */
const ended = AbortSignal.abort();

// The last column is either the Accept header and the format that were sent, or the message of the
// failure. Type parameters and capitals don't count in "Audio/MP3; q=1". "toString" exists on
// every plain object, so only a check for own properties refuses it.
it.each<[string, Parameters<typeof requestSpeech>[0], Response, string]>([
  ['sound as it is made', { content: 'a' }, sound('audio/x-pcm'), 'audio/pcm pcm'],
  ['another format', { content: 'a', responseFormat: 'mp3' }, sound('Audio/MP3; q=1'), 'audio/mpeg mp3'],
  [
    'unnamed bytes',
    { content: 'a', responseFormat: 'wav' },
    sound('application/octet-stream'),
    'audio/wav wav',
  ],
  ['a format that wasn’t asked for', { content: 'a' }, sound('audio/mp3'), '语音服务返回了不支持的音频格式'],
  ['a refusal', { content: 'a' }, sound('', 403), '语音服务鉴权失败，请重新登录后重试'],
  ['an answer that comes too late', { content: 'a', signal: ended }, sound('audio/pcm'), '语音播放已取消'],
  ['blanks', { content: ' \n' }, sound('audio/pcm'), '没有可播放的文本内容'],
  ['an unknown format', { content: 'a', responseFormat: 'toString' as 'pcm' }, sound(''), '不支持的语音格式'],
])('asks for %s', async (_name, request, response, expected) => {
  let asked = '';
  vi.stubGlobal('fetch', async (_url: string, { headers, body }: RequestInit) => {
    asked = `${new Headers(headers).get('accept')} ${JSON.parse(String(body)).responseFormat}`;
    return response;
  });
  // Success and failure both become a string, so one comparison serves all rows.
  const outcome = await requestSpeech(request).then(
    () => asked,
    ({ message }: Error) => message,
  );
  expect(outcome).toBe(expected);
});
