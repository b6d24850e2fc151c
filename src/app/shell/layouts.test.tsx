// @vitest-environment jsdom
import { act, type ReactElement, useEffect, useState } from 'react';
import { MemoryRouter, type NavigateFunction, Route, Routes, useNavigate } from 'react-router';
import { expect, it } from 'vitest';
import { drawn } from '~/ui/drawn';
import type { ScreenProps } from '~/app/base/RouteEntry';
import { AssetsRouteLayout } from './AssetsRouteLayout';
import { StockDetailRouteLayout } from './StockDetailRouteLayout';

let instances = 0;
/** Shows which instance it is, and whether it lies on top. */
function Screen({ pageActive }: ScreenProps) {
  const [instance] = useState(() => (instances += 1));
  return `page ${instance}${pageActive ? '' : ' below'};`;
}

let navigate: NavigateFunction;
function Router({ children }: { children: ReactElement }) {
  const go = useNavigate();
  useEffect(() => {
    navigate = go;
  });
  return <Routes>{children}</Routes>;
}

async function walk(rows: ReactElement, paths: string[]): Promise<(string | null)[]> {
  instances = 0;
  const place = await drawn(
    <MemoryRouter initialEntries={[paths[0]]}>
      <Router>{rows}</Router>
    </MemoryRouter>,
  );
  const seen = [place.textContent];
  for (const path of paths.slice(1)) {
    await act(() => navigate(path));
    seen.push(place.textContent);
  }
  return seen;
}

it('creates the assets home when it is first shown, and keeps it then', async () => {
  const rows = (
    <Route path="/assets" element={<AssetsRouteLayout HomeComponent={Screen} />}>
      <Route path="search" element="search" />
    </Route>
  );
  const seen = await walk(rows, ['/assets/search', '/assets', '/assets/search', '/assets/']);
  expect(seen).toEqual(['search', 'page 1;', 'page 1 below;search', 'page 1;']);
});

it('keeps a security’s page under its news, and makes a new one for another security', async () => {
  const rows = (
    <Route path="/assets/stock/:zoltCode" element={<StockDetailRouteLayout StockComponent={Screen} />}>
      <Route path="news/:id" element="news" />
    </Route>
  );
  const [a, b] = ['/assets/stock/600519.SH', '/assets/stock/0700.HK'];
  const seen = await walk(rows, [`${a}/news/1`, a, `${a}/news/1`, a, b, `${a}/news/1`]);
  expect(seen).toEqual(['news', 'page 1;', 'page 1 below;news', 'page 1;', 'page 2;', 'news']);
});
