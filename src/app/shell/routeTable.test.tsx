// @vitest-environment jsdom
import { act, useEffect } from 'react';
import { createRoot } from 'react-dom/client';
import {
  matchRoutes,
  MemoryRouter,
  type NavigateFunction,
  useNavigate,
  useParams,
  useRoutes,
} from 'react-router';
import { expect, it, vi } from 'vitest';
import type { RouteEntry } from '~/app/base/RouteEntry';
import { appRoutes, buildRoutes } from './routeTable';

vi.stubGlobal('IS_REACT_ACT_ENVIRONMENT', true);

it.each([
  ['/meeting/search', '/meeting/search'],
  ['/meeting/123', '/meeting/:meetingId'],
  ['/menu-placeholder/files', '/menu-placeholder/files'],
  ['/menu-placeholder/230', '/menu-placeholder/:section'],
  ['/tools-market/oauth-callback', '/tools-market/oauth-callback'],
  ['/SHAREPREVIEW/', '/SharePreview'],
  ['/zoltGPT/anything', '/zoltGPT/:isOrvex27'],
  ['/assets/stock/600519.SH/news/1', 'news/:documentId'],
  ['/nothing-here', '*'],
])('%s shows the screen of %s', (path, row) => {
  expect(matchRoutes(buildRoutes(appRoutes), path)?.pop()?.route.path).toBe(row);
});

it('keeps one screen alive on all of its paths', async () => {
  const opened = vi.fn();
  let navigate: NavigateFunction;
  function Project() {
    const go = useNavigate();
    useEffect(() => {
      navigate = go;
    });
    useEffect(opened, []);
    return <p>{useParams().id ?? 'all'}</p>;
  }
  const load = async () => Project;
  const rows: RouteEntry[] = [
    { path: '/projects', load },
    { path: '/project/:id', load },
  ];
  const routes = buildRoutes(rows);
  const Routes = () => useRoutes(routes);
  const place = document.createElement('div');
  await act(async () =>
    createRoot(place).render(
      <MemoryRouter initialEntries={['/projects']}>
        <Routes />
      </MemoryRouter>,
    ),
  );
  expect(place.textContent).toBe('all');
  await act(async () => navigate('/project/7'));
  expect(place.textContent).toBe('7');
  expect(opened).toHaveBeenCalledOnce();
});
