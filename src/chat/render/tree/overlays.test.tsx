// @vitest-environment jsdom
import { act, type ReactNode, useRef } from 'react';
import { Provider } from 'react-redux';
import { expect, it, vi } from 'vitest';
import { drawn } from '~/ui/drawn';
import { appStore } from '~/chat/engine/store/store';
import { ArtifactsList } from '../steps/ArtifactsList';
import { useTouchMoveLock } from '~/ui/touch/useTouchMoveLock';
import { StepPortal } from './StepPortal';
import { useStepNote } from './useStepNote';

const draw = (part: ReactNode) => drawn(<Provider store={appStore}>{part}</Provider>);

function Step({ id }: { id: string }) {
  const { visible, show } = useStepNote({ itemNoteId: id });
  return (
    <>
      <button onClick={show}>{id}</button>
      {visible && <StepPortal>{() => `result ${id}`}</StepPortal>}
    </>
  );
}

it('shows the result of one step at a time in the note panel, however late that comes', async () => {
  const steps = ['a', 'b'].map((id) => <Step key={id} id={id} />);
  await draw(steps);
  const [first, second] = document.querySelectorAll('button');
  await act(async () => first.click());
  await draw([...steps, <ArtifactsList key="panel" noteId="a" />]);
  const panel = document.getElementById('artifacts-parts')!;
  await vi.waitFor(() => expect(panel.textContent).toBe('result a'));
  await act(async () => second.click());
  expect(panel.textContent).toBe('result b');
  await act(async () => panel.parentElement!.click());
  expect(panel.textContent).toBe('');
});

function Overlay({ name }: { name: string }) {
  const content = useRef<HTMLDivElement>(null);
  useTouchMoveLock(true, content);
  return <div ref={content} id={name} />;
}

it('holds the page under two overlays until both are gone, and moves only the upper one and its menus', async () => {
  const canMove = (name: string) =>
    document.getElementById(name)!.dispatchEvent(new Event('touchmove', { bubbles: true, cancelable: true }));
  await draw([<Overlay key="1" name="lower" />, <Overlay key="2" name="upper" />]);
  document.body.insertAdjacentHTML('beforeend', '<div id="menu"></div>');
  expect(['lower', 'upper', 'menu'].map(canMove)).toEqual([false, true, true]);
  await draw([<Overlay key="1" name="lower" />]);
  expect([canMove('lower'), document.body.style.overflow]).toEqual([true, 'hidden']);
  await draw([]);
  expect(document.body.style.overflow).toBe('');
});
