// @vitest-environment jsdom
import { act } from 'react';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { drawn } from '../drawn';
import { useLongPress } from './useLongPress';

let heard: string[];

function Row() {
  const press = useLongPress({ onLongPress: ({ id }) => void heard.push(`long ${id}`) });
  return <button type="button" id="row" {...press} onClick={() => heard.push('tap')} />;
}

beforeEach(async () => {
  vi.useFakeTimers();
  heard = [];
  await drawn(<Row />);
});
afterEach(async () => {
  vi.useRealTimers();
});

/** "down", "move 12" (px), "wait 500" (ms), "up", "second" (finger), "menu" (the platform's own), "click", "key". */
function play(step: string): void {
  const [name, amount = '0'] = step.split(' ');
  const send = (type: string, detail = 1, isPrimary = true) => {
    const event = new MouseEvent(type, { bubbles: true, clientX: Number(amount), detail });
    document.querySelector('#row')!.dispatchEvent(Object.assign(event, { isPrimary }));
  };
  if (name === 'wait') vi.advanceTimersByTime(Number(amount));
  else if (name === 'menu') send('contextmenu');
  else if (name === 'click') send('click');
  else if (name === 'key') send('click', 0);
  else if (name === 'second') send('pointerdown', 1, false);
  else send(`pointer${name}`);
}

it.each<[string, string[], string[]]>([
  ['a tap', ['down', 'wait 100', 'up', 'click'], ['tap']],
  ['a trembling finger', ['down', 'move 9', 'wait 500', 'up', 'click'], ['long row']],
  ['scrolling', ['down', 'move 11', 'wait 500', 'up', 'click'], []],
  ['a second finger', ['down', 'second', 'wait 500', 'up', 'click'], []],
  ["Android's menu event after the time", ['down', 'wait 500', 'menu', 'up', 'click'], ['long row']],
  ["Android's menu event before it", ['down', 'wait 400', 'menu', 'wait 500', 'up', 'click'], ['long row']],
  ['a tap after a long press', ['down', 'wait 500', 'up', 'down', 'up', 'click'], ['long row', 'tap']],
  ['keys after a long press', ['down', 'wait 500', 'up', 'key', 'menu'], ['long row', 'tap', 'long row']],
])('hears of %s', async (_name, steps, result) => {
  await act(async () => steps.forEach(play));
  expect(heard).toEqual(result);
});
