import type { Page } from 'playwright-core';
import { beforeEach, expect, it } from 'vitest';
import { toast, useWorld } from './harness';

const { open, control } = useWorld();

beforeEach(() => control('user', { id: 'chen.hao' }));

const creative = (page: Page) => page.frameLocator('.orvex-link-html-preview iframe');

it('shows a creative to its last line, and the chapters that its links lead to', async () => {
  // Its first part is as tall as the window, and the frame as tall as the whole.
  const card = await open({ route: '/link/creative/933' });
  const ending = creative(card).locator('footer');
  await ending.scrollIntoViewIfNeeded();
  await expect
    .poll(() => ending.evaluate((end) => Math.ceil(end.getBoundingClientRect().bottom) - window.innerHeight))
    .toBe(0);
  expect(
    await creative(card)
      .locator('.poster')
      .evaluate((part) => part.clientHeight),
  ).toBeLessThan(844);

  const guide = await open({ route: '/link/creative/904' });
  const chapter = creative(guide).locator('#q9');
  // Not a tap: from a touch in a frame that runs apart, Chromium 150 makes a click that lies the frame's offset too high.
  await creative(guide).getByRole('link', { name: /^9\./ }).click();
  await expect.poll(async () => (await chapter.boundingBox())?.y).toBeLessThan(120);
});

it.each([
  ['the creative itself, once its chart is drawn', 903, [923, 600], '31,79,216'],
  ['a painted cover where its pictures lie elsewhere', 931, [77, 96], '57,199,223'],
])('sends clients %s', async (_name, id, [x, y], colour) => {
  const page = await open({ route: `/link/creative/${id}` });
  await page.getByRole('button', { name: '分享', exact: true }).tap();
  await page.getByRole('button', { name: '发送给客户' }).tap();
  await toast(page, '已打开微信分享，请选择客户');
  const seen = await page.evaluate(
    async ([left, top]) => {
      const sent = window.__localHost.calls.find(({ member }) => member === 'sharePreparedCustomerContent');
      const picture = new Image();
      picture.src = JSON.parse(String(sent?.args[0])).coverImageData;
      await picture.decode();
      const canvas = document.createElement('canvas');
      Object.assign(canvas, { width: picture.width, height: picture.height });
      const context = canvas.getContext('2d')!;
      context.drawImage(picture, 0, 0);
      return {
        size: [picture.width, picture.height],
        pixel: [...context.getImageData(left, top, 1, 1).data],
      };
    },
    [x, y],
  );
  expect(seen.size).toEqual([1000, 800]);
  // A JPEG is never exact.
  colour
    .split(',')
    .forEach((value, place) => expect(Math.abs(seen.pixel[place] - Number(value))).toBeLessThan(12));
});
