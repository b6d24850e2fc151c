// @vitest-environment jsdom
import { act, useState } from 'react';
import { expect, it } from 'vitest';
import { drawn } from '../drawn';
import { useModal } from './useModal';

function Layer({ label, onClose, onNext }: { label: string; onClose: () => void; onNext?: () => void }) {
  return (
    <div {...useModal({ label, onClose })}>
      <button type="button" onClick={onNext}>
        {label}
      </button>
    </div>
  );
}

function List() {
  const [step, setStep] = useState<'menu' | 'dialog'>();
  const close = () => setStep(undefined);
  return (
    <>
      <button type="button" onClick={() => setStep('menu')}>
        more
      </button>
      {step === 'menu' && (
        <Layer key="menu" label="rename" onClose={close} onNext={() => setStep('dialog')} />
      )}
      {step === 'dialog' && <Layer key="dialog" label="name" onClose={close} />}
    </>
  );
}

it('gives the focus back to what has opened the menu, from a dialog that the menu has opened', async () => {
  const page = await drawn(<List />);
  const press = (text: string) =>
    act(async () => {
      const button = [...page.querySelectorAll('button')].find(({ textContent }) => textContent === text)!;
      button.focus();
      button.click();
    });
  await press('more');
  await press('rename');
  expect(document.activeElement?.textContent).toBe('name');
  await act(async () => void document.dispatchEvent(new KeyboardEvent('keydown', { key: 'Escape' })));
  expect(document.activeElement).toBe(page.querySelector('button'));
});

it('silences what stands below the uppermost dialog, in whatever order they close', async () => {
  function Page() {
    const [labels, setLabels] = useState(['lower', 'upper']);
    const close = (label: string) => setLabels((shown) => shown.filter((one) => one !== label));
    return (
      <>
        <main>page</main>
        {labels.map((label) => (
          <Layer key={label} label={label} onClose={() => undefined} onNext={() => close(label)} />
        ))}
      </>
    );
  }
  const page = await drawn(<Page />);
  const told = () =>
    [...page.children].filter((one) => !one.matches('[aria-hidden]')).map((one) => one.textContent);
  expect(told()).toEqual(['upper']);
  const [lower, upper] = page.querySelectorAll('button');
  await act(async () => lower.click());
  expect(told()).toEqual(['upper']);
  await act(async () => upper.click());
  expect(told()).toEqual(['page']);
});
