// @vitest-environment jsdom
import { expect, it, vi } from 'vitest';
import { drawn } from '~/ui/drawn';
import { useCopyButtonToggle } from './useCopyButtonToggle';

vi.stubGlobal('CSS', { escape: (text: string) => text });

function Page() {
  useCopyButtonToggle();
  return ['2', '3'].map((index) => (
    <div key={index}>
      <button type="button" className={`orvex-question-button-item-${index}`} />
      <p className="show-copy-flag" data-index={index}>
        <b id={`text-${index}`}>Question</b>
      </p>
    </div>
  ));
}

it('shows the button of the question that was tapped last', async () => {
  vi.useFakeTimers();
  const box = document.body.appendChild(document.createElement('div'));
  await drawn(<Page />);
  const tap = (id: string) => document.getElementById(id)!.click();
  const shown = () =>
    [...document.querySelectorAll('.show-orvex-question-button-item')].map(({ classList }) => classList[0]);
  box.id = 'elsewhere';

  tap('text-2');
  tap('text-3');
  expect(shown()).toEqual(['orvex-question-button-item-3']);
  tap('elsewhere');
  vi.advanceTimersByTime(300);
  // The older tap must not hide what this one shows.
  tap('text-2');
  vi.advanceTimersByTime(1000);
  expect(shown()).toEqual(['orvex-question-button-item-2']);
  tap('elsewhere');
  vi.advanceTimersByTime(499);
  expect(shown()).toHaveLength(1);
  vi.advanceTimersByTime(1);
  expect(shown()).toEqual([]);
});
