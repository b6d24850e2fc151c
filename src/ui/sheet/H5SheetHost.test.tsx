// @vitest-environment jsdom
import { beforeEach, expect, it, vi } from 'vitest';
import { drawn } from '../drawn';
import { initTranslations } from '~/i18n/translate';
import { H5SheetHost } from './H5SheetHost';
import { inFrame, registerSheetBodies } from './sheetBodies';

const nothing = () => undefined;
const panels = () => [...document.querySelectorAll<HTMLElement>('.orvex-h5-sheet')];

beforeEach(() => {
  initTranslations('en-US');
});

it('lays a sheet above the one that it was opened from', async () => {
  registerSheetBodies({
    outer: inFrame(async () => () => (
      <H5SheetHost visible descriptor={{ type: 'inner' }} onClose={nothing} />
    )),
    inner: inFrame(async () => () => <H5SheetHost visible descriptor={{ type: 'none' }} onClose={nothing} />),
  });
  await drawn(<H5SheetHost visible descriptor={{ type: 'outer' }} onClose={nothing} />);
  const texts = Object.fromEntries(
    panels().map((panel) => [panel.style.getPropertyValue('--z-index'), panel.textContent]),
  );
  const layers = [0, 10, 20].map((higher) => `calc(var(--orvex-layer-sheet) + ${higher})`);
  expect(Object.keys(texts).sort()).toEqual(layers);
  expect(texts[layers[2]]).toContain('Unsupported content');
});

it('stays open while its area says so', async () => {
  const onClose = vi.fn();
  const Body = (_props: { saving?: boolean }) => null;
  registerSheetBodies({ 'watchlist-edit': inFrame(async () => Body, { isLocked: ({ saving }) => saving }) });
  const draws = (saving: boolean) =>
    drawn(
      <H5SheetHost visible descriptor={{ type: 'watchlist-edit', data: { saving } }} onClose={onClose} />,
    );
  const tapEverywhere = () => {
    document.querySelector<HTMLElement>('.adm-mask-aria-button')?.click();
    document.querySelector<HTMLElement>('[aria-label=Close]')?.click();
  };
  await draws(true);
  tapEverywhere();
  expect(onClose).not.toHaveBeenCalled();
  await draws(false);
  tapEverywhere();
  expect(onClose).toHaveBeenCalledTimes(2);
});

it('keeps a failing body to itself', async () => {
  const logged = vi.spyOn(console, 'error').mockImplementation(nothing);
  registerSheetBodies({ broken: inFrame(() => Promise.reject(new Error('offline'))) });
  await drawn(<H5SheetHost visible descriptor={{ type: 'broken' }} onClose={nothing} />);
  expect(panels()[0].textContent).toContain('Unable to display this content');
  logged.mockRestore();
});
