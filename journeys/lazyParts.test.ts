/*
 * Withholds scripts and texts that are loaded late, and checks what the user is told: nothing
 * where the part can be spared, a retry where the texts themselves are missing. The question box
 * has to be there in both cases.
 */
import { expect, it } from 'vitest';
import { ask } from './conversation';
import { useWorld } from './harness';

const { open } = useWorld();

it('says nothing of a part that nobody misses when its script is missing', async () => {
  let isMissing = false;
  const page = await open({
    prepare: (one) =>
      one.route('**/static/js/async/*.js', async (route) => {
        // The script is fetched first, because its content tells whether it is the one to
        // withhold.
        const response = await route.fetch();
        const isBanner = (await response.text()).includes('points-banner');
        // Once true it stays true, whatever scripts follow.
        isMissing ||= isBanner;
        await (isBanner ? route.fulfill({ status: 404 }) : route.fulfill({ response }));
      }),
  });
  await ask(page, '贵州茅台');
  // Without this the missing message would prove nothing, as the script might not have been asked
  // for yet.
  await expect.poll(() => isMissing).toBe(true);
  await page.locator('.orvex-answer-footer-actions').waitFor();
  expect(await page.locator('.load-state__line').count()).toBe(0);
  expect(await page.isVisible('#zolt-orvex-textarea')).toBe(true);
  // Others may still be on their way.
  await page.unrouteAll({ behavior: 'ignoreErrors' });
});

it('takes questions before all texts are there, and says where they are missing', async () => {
  let areMissing = true;
  const page = await open({
    lang: 'en-US',
    // The flag is read at each request, so clearing it below lets the retry through.
    prepare: (one) => one.route(/texts-en/, (route) => (areMissing ? route.abort() : route.continue())),
  });
  const retry = page.locator('.chat-list-container').getByRole('button', { name: 'Retry' });
  await retry.waitFor();
  expect(await page.getByRole('textbox').getAttribute('placeholder')).toMatch(/^Ask/);
  areMissing = false;
  await retry.tap();
  await page.getByText('How can I help you today?').waitFor();
});
