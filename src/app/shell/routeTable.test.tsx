// @vitest-environment jsdom
import { act, useEffect } from 'react';
import {
  matchRoutes,
  MemoryRouter,
  type NavigateFunction,
  useNavigate,
  useParams,
  useRoutes,
} from 'react-router';
import { expect, it, vi } from 'vitest';
import { drawn } from '~/ui/drawn';
import type { RouteEntry } from '~/app/base/RouteEntry';
import { appRoutes, buildRoutes } from './routeTable';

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
  window.history.replaceState(null, '', '?zolt.sessionid=S');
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
  const place = await drawn(
    <MemoryRouter initialEntries={['/projects']}>
      <Routes />
    </MemoryRouter>,
  );
  expect(place.textContent).toBe('all');
  await act(async () => navigate('/project/7'));
  expect(place.textContent).toBe('7');
  expect(opened).toHaveBeenCalledOnce();
});
