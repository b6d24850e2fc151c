// @vitest-environment jsdom
import { expect, it, vi } from 'vitest';
import { drawn } from '../drawn';
import { CenterDialog } from './CenterDialog';

it('stays open at the second tap on what has opened it', async () => {
  vi.useFakeTimers({ toFake: ['Date'] });
  const onClose = vi.fn();
  await drawn(<CenterDialog label="Pay" popupClassName="pay" visible closesBeside onClose={onClose} />);
  const beside = document.querySelector<HTMLElement>('.adm-mask')!;
  beside.click();
  expect(onClose).not.toHaveBeenCalled();
  vi.setSystemTime(Date.now() + 1000);
  beside.click();
  expect(onClose).toHaveBeenCalledOnce();
  vi.useRealTimers();
});
