/*
 * Checks a text field that shows marks such as {技能：A} as chips while its owner keeps plain text.
 * openField draws a screen with that field and returns helpers for the owner's text and the caret;
 * most tests then type, paste or compose and compare that text. Positions count the written form,
 * so a chip covers as many places as its mark has characters. The last tests leave this screen for
 * the composer of a team project and for the setting of the debug mode, where requests and a
 * reload matter too.
 */
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { toast, useWorld } from './harness';
import { drawOwnScreen } from './ownScreen';

const { open, control, requests } = useWorld();

const PERSONALISATION = '/aggregation/user/api/v1/user/personalisation';
const MAOTAI = '{股票：贵州茅台|600519.SH}';

/**
 * Clicks the field before returning, so that the tests can type at once. The field is looked up as
 * contenteditable, which makes the call fail if it is drawn as a plain textarea.
 */
async function openField(options?: Parameters<typeof open>[0]) {
  const page = await open(options);
  await drawOwnScreen(page, 'tagScreen.tsx');
  const field = page.locator('#question[contenteditable]');
  await field.click();
  return {
    page,
    field,
    /** What the owner knows. */
    text: () => page.locator('output').textContent(),
    empty: () => page.getByRole('button', { name: 'send', exact: true }).click(),
    // Without an end the range is empty and just places the caret. The element is addressed like a
    // textarea, so it has to offer setSelectionRange and selectionStart itself.
    caretAt: (start: number, end = start) =>
      field.evaluate((element: HTMLTextAreaElement, range) => element.setSelectionRange(...range), [
        start,
        end,
      ] as [number, number]),
    caret: () => field.evaluate((element: HTMLTextAreaElement) => element.selectionStart),
  };
}

/** A paste of what another application has copied. */
const paste = (page: Page, type: string, content: string) =>
  page.evaluate(
    ([format, data]) => {
      const clipboardData = new DataTransfer();
      clipboardData.setData(format, data);
      const event = new ClipboardEvent('paste', { clipboardData, bubbles: true, cancelable: true });
      document.activeElement?.dispatchEvent(event);
    },
    [type, content],
  );

it('writes text around chips, which go and come back whole', async () => {
  const { page, text, caret } = await openField();
  await page.keyboard.type('看看');
  await page.getByRole('button', { name: 'insert' }).click();
  await page.keyboard.type('怎么样');
  await page.keyboard.press('Enter');
  expect(await text()).toBe(`看看${MAOTAI}怎么样\n`);
  // Two characters, 19 for the mark, three more and the line break make 25.
  expect(await caret()).toBe(25);

  // Five presses remove the line break, three characters and then the chip as a whole; one undo
  // brings the chip back.
  for (let count = 0; count < 5; count += 1) await page.keyboard.press('Backspace');
  expect(await text()).toBe('看看');
  await page.keyboard.press('Control+z');
  expect(await text()).toBe(`看看${MAOTAI}`);
  await page.getByRole('button', { name: '移除标的 贵州茅台' }).click();
  await page.keyboard.type('吧');
  expect(await text()).toBe('看看吧');
});

it('edits beside chips as in any text', async () => {
  const { page, text, empty, caretAt } = await openField();
  // Browsers are at a loss with lines that begin with a chip.
  for (const [before, caret, key, after] of [
    ['x{技能：A}y', 1, 'Backspace', '{技能：A}y'],
    ['x{技能：A}y', 1, 'Delete', 'xy'],
    ['a\n{技能：B}{技能：A}y', 8, 'Backspace', 'a\n{技能：A}y'],
    ['a\n{技能：B}\nb', 8, 'Backspace', 'a\n\nb'],
    ['a\n{技能：A}', 2, 'Backspace', 'a{技能：A}'],
    ['{技能：A}', 0, 'Enter', '\n{技能：A}'],
    ['{技能：A}{技能：B}', 6, 'Enter', '{技能：A}\n{技能：B}'],
    ['{技能：A}{技能：B}', 3, 'z', '{技能：A}z{技能：B}'],
  ] as const) {
    await empty();
    await paste(page, 'text/plain', before);
    await caretAt(caret);
    await page.keyboard.press(key);
    expect(await text(), `${before} at ${caret}, ${key}`).toBe(after);
  }
  // The text is now {技能：A}z{技能：B}; the range from 0 to 7 covers the first chip and the z.
  await caretAt(0, 7);
  await page.keyboard.press('Backspace');
  expect(await text()).toBe('{技能：B}');
});

it('passes a chip with one key press, and puts the caret beside one that is tapped', async () => {
  const { page, text, caret, caretAt } = await openField();
  await paste(page, 'text/plain', 'a{技能：A}b');
  const places = [];
  for (const key of ['ArrowLeft', 'ArrowLeft', 'ArrowLeft', 'ArrowRight', 'ArrowRight']) {
    await page.keyboard.press(key);
    places.push(await caret());
  }
  // The text has eight places and the caret starts at its end. The keys lead to 7, then across the
  // chip to 1, then to 0, and back the same way.
  expect(places).toEqual([7, 1, 0, 1, 7]);
  await caretAt(7);
  await page.keyboard.press('Shift+ArrowLeft');
  await page.keyboard.type('z');
  expect(await text()).toBe('azb');

  await page.keyboard.press('Control+a');
  await paste(page, 'text/plain', '看{技能：财报速读}和');
  // Four pixels from the left edge is in the front part of the chip, so the caret goes before it.
  await page.getByTestId('chat-skill-tag').tap({ position: { x: 4, y: 4 } });
  await page.keyboard.type('的');
  expect(await text()).toBe('看的{技能：财报速读}和');
});

it('deletes chips for keyboards that name no key', async () => {
  const { page, text } = await openField();
  const devtools = await page.context().newCDPSession(page);
  await paste(page, 'text/plain', 'a{技能：A}{技能：B}');
  // Key code 229 says that an input method handles the key, so the field can't recognise Backspace
  // from it and has to act on the deletion itself.
  await devtools.send('Input.dispatchKeyEvent', {
    type: 'rawKeyDown',
    windowsVirtualKeyCode: 229,
    commands: ['deleteBackward'],
  });
  expect(await text()).toBe('a{技能：A}');
  // Some deletions can't be taken over: the browser then deletes only the invisible character.
  await page.evaluate(() => {
    // The event isn't marked as cancelable, so preventDefault has no effect on it. The command
    // that follows carries out the deletion, and the whole chip must still go.
    const event = new InputEvent('beforeinput', { inputType: 'deleteContentBackward', bubbles: true });
    document.activeElement?.dispatchEvent(event);
    document.execCommand('delete');
  });
  expect(await text()).toBe('a');
});

it('leaves the text to an input method until it is done', async () => {
  const { page, text, empty } = await openField();
  const devtools = await page.context().newCDPSession(page);
  const compose = (word: string) =>
    devtools.send('Input.imeSetComposition', {
      text: word,
      selectionStart: word.length,
      selectionEnd: word.length,
    });
  await page.getByRole('button', { name: 'insert' }).click();
  await compose('zen');
  // On Android every word is composed: it counts before it is done.
  expect(await text()).toBe(`${MAOTAI}zen`);
  // Neither button may change the text during the composition. The result below still has its
  // single chip, with 怎么 in place of the unfinished zen.
  await page.getByRole('button', { name: 'insert' }).click();
  await page.getByRole('button', { name: '移除标的 贵州茅台' }).click();
  await devtools.send('Input.insertText', { text: '怎么' });
  expect(await text()).toBe(`${MAOTAI}怎么`);

  await compose('hello');
  // Emptying the field has to end the composition too, or hello could return with the next input.
  await empty();
  expect(await text()).toBe('');
  await page.getByRole('button', { name: 'insert' }).click();
  await page.keyboard.type('next');
  expect(await text()).toBe(`${MAOTAI}next`);
});

it('keeps chips through the clipboard, and nothing else of other pages', async () => {
  const { page, text, empty, field } = await openField();
  const question = `请{@研究员}看${MAOTAI}，\n用{技能：财报速读}`;
  // The extra line break in front, the Windows line ends and the space at the end are gone when
  // the text is compared, so pasting it twice gives exactly the question twice.
  await paste(page, 'text/plain', `\r\n${question.replace('\n', '\r\n')} `);
  await page.keyboard.press('Control+a');
  await page.keyboard.press('Control+x');
  expect(await text()).toBe('');
  await page.keyboard.press('Control+v');
  await page.keyboard.press('Control+v');
  expect(await text()).toBe(question + question);
  expect(await field.getByTestId('chat-skill-tag').count()).toBe(2);

  await empty();
  // A chip travels in HTML as an encoded record on its element. The label in the record decides
  // the mark, not the x that the element shows.
  const record = encodeURIComponent(JSON.stringify({ id: 's', type: 'skill', label: 'B' }));
  await paste(
    page,
    'text/html',
    `<head><title>x</title></head><h1>标题</h1>\n<p>一<b>二</b>&nbsp;三</p>
    <table><tr><td>茅台</td><td>1600</td></tr></table><script>x</script>
    <img src="x" onerror="document.title='run'"><span data-type="tag" data-tag-data="${record}">x</span>`,
  );
  // Blocks become lines and table cells are parted by a tab, while the title, the script and the
  // image leave nothing in the text.
  expect(await text()).toBe('标题\n一二 三\n茅台\t1600\n{技能：B}');
  expect(await field.locator('b, img, h1').count()).toBe(0);
  expect(await page.title()).not.toBe('run');

  await page.getByLabel('disabled').check();
  await field.dispatchEvent('paste');
  expect(await text()).toContain('{技能：B}');
});

it('offers candidates behind a trigger', async () => {
  const { page, text } = await openField();
  const menu = page.getByRole('listbox');
  await page.keyboard.type('用/分析');
  await menu.getByRole('option', { name: '分析师观点' }).waitFor();
  await page.keyboard.press('ArrowUp');
  await page.keyboard.press('Enter');
  // The trigger and the letters typed behind it are replaced by the chip; what stood before them
  // stays.
  expect(await text()).toBe('用{技能：分析师观点}');

  await page.keyboard.type('看#茅台');
  await menu.getByRole('button', { name: '加载失败，点击重试' }).click();
  await menu.getByRole('option', { name: '贵州茅台' }).click();
  expect(await text()).toBe(`用{技能：分析师观点}看${MAOTAI}`);

  await page.keyboard.type('/');
  await menu.waitFor();
  await page.keyboard.press('Escape');
  // Once closed with Escape, the menu must not open again as the same word goes on.
  await page.keyboard.type('分');
  expect(await menu.count()).toBe(0);
});

it('refuses a text that is too long, and shows chips only where there are any', async () => {
  const { page, text } = await openField({ lang: 'en-US' });
  // Found by its id alone, because the element behind it changes between a textarea and a
  // contenteditable one during this test.
  const field = page.locator('#question');
  await page.keyboard.type('ab');
  await paste(page, 'text/plain', `${'看'.repeat(9_990)}{技能：A}`);
  // The paste is refused as a whole: no part of it reaches the owner or the screen.
  expect([await text(), await field.innerText()]).toEqual(['ab', 'ab']);
  await page.getByLabel('inline').uncheck();
  await page.getByRole('button', { name: 'send', exact: true }).click();

  const plain = page.locator('textarea#question');
  await plain.fill(`关注${MAOTAI}`);
  await field.getByTestId('chat-stock-tag').waitFor();
  // Typing goes on without a new click, so the focus and the caret must survive the exchange of
  // the element.
  await page.keyboard.type('！');
  expect(await text()).toBe(`关注${MAOTAI}！`);
  await page.keyboard.press('Control+a');
  await page.keyboard.press('Backspace');
  await field.blur();
  await plain.waitFor();
});

it('writes what is chosen for a team project among the words, also on the whole page', async () => {
  const page = await open();
  await drawOwnScreen(page, 'workScreen.tsx');
  const composer = page.locator('.orvex-work-unified-composer');
  await composer.locator('#zolt-orvex-textarea[contenteditable]').tap();
  await page.keyboard.type('用/财报');
  await page.getByTestId('skill-dropdown-item').tap();
  await composer.locator('.composer-add-trigger').tap();
  await page.locator('.composer-add-row', { hasText: '技能' }).tap();
  await page.getByTestId('skill-dropdown-item').tap();
  // Makes the text long enough for the button that opens the whole page, and shows that the line
  // breaks are kept on the way there and back.
  await page.keyboard.type(`${'\n'.repeat(4)}${'看'.repeat(30)}`);
  await composer.getByLabel('全屏输入').tap();
  await page.waitForFunction(() => !!document.activeElement?.closest('[role=dialog] [contenteditable]'));
  await page.keyboard.type('问@基金');
  await page.getByTestId('expert-dropdown-item').tap();
  await page.getByRole('dialog').getByLabel('发送消息').tap();
  expect(await composer.locator('output').textContent()).toBe(
    `用{技能：财报速读}{技能：财报速读}${'\n'.repeat(4)}${'看'.repeat(30)}问{@基金}`,
  );
});

it('lets the debug mode choose how hard the agent thinks', async () => {
  const startDebugMode = (fresh: Page) =>
    fresh.addInitScript(() => {
      localStorage.setItem('orvex_debug_mode', JSON.stringify({ value: true, timestamp: Date.now() }));
    });
  const { page } = await openField({ prepare: startDebugMode });
  const trigger = page.getByTestId('model-tier-trigger');
  const saved = async () =>
    (await requests(PERSONALISATION)).filter(({ method }) => method === 'POST').map(({ body }) => body);
  await trigger.getByText('标准').waitFor();
  // The chat behind the field has a mode of its own.
  await expect.poll(saved).toContainEqual({ modelTiers: { agent_mode: 'standard' } });

  // The failed save must take the choice back: the trigger shows 标准 again, not the level that was
  // tapped.
  await control('faults', [{ match: PERSONALISATION, method: 'POST', status: 500 }]);
  await trigger.click();
  await page.getByRole('button', { name: '深度 思考' }).click();
  await toast(page, '模型思考强度保存失败，请重试');
  expect(await trigger.textContent()).toBe('标准');

  // Kept through a reload, for which the record on the phone is still young.
  await control('faults', []);
  const chat = await open({ route: '/personalCenter', prepare: startDebugMode });
  await chat.getByRole('button', { name: '默认对话模式' }).tap();
  await chat.getByRole('radio', { name: 'Agent模式' }).tap();
  await toast(chat, '默认对话模式已保存');
  // Goes to the chat within the same document, so the setting just saved has to take effect
  // without a reload.
  await chat.evaluate(() => (location.hash = '/'));
  const choice = chat.getByTestId('model-tier-trigger');
  await choice.getByText('标准').waitFor();
  await choice.tap();
  await chat.getByRole('button', { name: '深度 思考' }).tap();
  await choice.getByText('深度').waitFor();
  // The menu's step in the history is taken back after it, which would break off a reload.
  await chat.waitForFunction(() => !history.state?.layerHeight);
  await chat.reload();
  await choice.getByText('深度').waitFor();
});
