import { execFileSync } from 'node:child_process';
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, beforeAll, expect, it } from 'vitest';
import { answered, ask } from './conversation';
import { useWorld } from './harness';

/** The usual build leaves the reading voice out. */
const dist = mkdtempSync(join(tmpdir(), 'orvex-speech-'));
beforeAll(() => {
  execFileSync('npx', ['rsbuild', 'build', '--environment', 'application', '--dist-path', dist], {
    env: { ...process.env, NODE_ENV: 'production', ANSWER_SPEECH_ENABLED: '1' },
    stdio: 'ignore',
  });
});
afterAll(() => rmSync(dist, { recursive: true }));

const { open, control, requests } = useWorld({ dist });

it('reads an answer aloud, stops, and reads the next ones by itself when asked to', async () => {
  const page = await open();
  await ask(page, '茅台现在怎么样');
  await answered(page);
  await page.getByLabel('朗读本条回答').tap();
  const speaking = page.locator('.answer-speech-button.is-speaking');
  await speaking.waitFor();
  await page.getByLabel('停止朗读本条回答').tap();
  await speaking.waitFor({ state: 'detached' });

  await page.getByLabel('自动朗读回答').tap();
  await page.getByText('已开启自动朗读').waitFor();
  // The last answer is complete: it is read at once, until the next question.
  await speaking.waitFor();
  await ask(page, '宁德时代呢');
  await speaking.waitFor({ state: 'detached' });
  await answered(page);
  await speaking.waitFor();
  const [first, , last] = (await requests('/mdadapter/')).map(({ body }) => Object(body).content as string);
  expect(first).toContain('贵州茅台');
  expect(first).not.toMatch(/[*#|【]/);
  expect(last).toContain('宁德时代');
});

it('says why nothing is heard', async () => {
  await control('faults', [{ match: '/mdadapter/', status: 503 }]);
  const page = await open({ lang: 'en-US' });
  await ask(page, 'How is Moutai doing?');
  await answered(page);
  await page.locator('.answer-speech-button').tap();
  await page.getByText('Speech is not available right now (503)').waitFor();
});
