// @vitest-environment jsdom
import { act, useEffect, useState } from 'react';
import { MemoryRouter, type NavigateFunction, useNavigate } from 'react-router';
import { expect, it } from 'vitest';
import { drawn } from '~/ui/drawn';
import { useOpenNerStock } from '~/ui/useOpenNerStock';
import { NerStockDetailLayer } from './NerStockDetailLayer';

let openSecurity: (target: unknown) => void;
let navigate: NavigateFunction;
let instances = 0;

function Chat() {
  const [instance] = useState(() => (instances += 1));
  const open = useOpenNerStock();
  useEffect(() => {
    openSecurity = open;
  });
  return `chat ${instance}`;
}
function Layer() {
  const go = useNavigate();
  useEffect(() => {
    navigate = go;
  });
  return (
    <NerStockDetailLayer renderDetail={({ pathname }) => ` under ${pathname}`}>
      {({ pathname }) => (pathname.startsWith('/zoltGPT') ? <Chat /> : pathname)}
    </NerStockDetailLayer>
  );
}

const stock = '/assets/stock/600519.SH';

it('goes by the entries of the history, not by their paths', async () => {
  const place = await drawn(
    <MemoryRouter initialEntries={['/zoltGPT/true']}>
      <Layer />
    </MemoryRouter>,
  );
  const after = async (step: () => unknown) => {
    await act(async () => void step());
    return place.textContent;
  };
  const target = { id: '600519.sh', type: 'stockCN' };
  window.zlobject = { openStockDetail: () => true };
  expect(await after(() => openSecurity(target))).toBe('chat 1');
  window.zlobject = { openStockDetail: () => false };
  expect(await after(() => openSecurity(target))).toBe(`chat 1 under ${stock}`);
  const next = { ...target, id: '000858.SZ' };
  expect(await after(() => openSecurity(next))).toBe('chat 1 under /assets/stock/000858.SZ');
  expect(await after(() => navigate(-1))).toBe(`chat 1 under ${stock}`);
  expect(await after(() => navigate(`${stock}/read/news/1`))).toBe(`chat 1 under ${stock}/read/news/1`);
  expect(await after(() => navigate(-1))).toBe(`chat 1 under ${stock}`);
  expect(await after(() => navigate(-1))).toBe('chat 1');
  expect(await after(() => navigate(1))).toBe(`chat 1 under ${stock}`);
  expect(await after(() => navigate(`${stock}/news/1`))).toBe(`chat 1 under ${stock}/news/1`);
  // Opened from elsewhere, the security is a page of its own.
  expect(await after(() => navigate('/assets'))).toBe('/assets');
  expect(await after(() => navigate(stock))).toBe(stock);
  expect(await after(() => navigate('/zoltGPT'))).toBe('chat 2');
});
