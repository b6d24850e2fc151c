import type { LoadScreen, RouteEntry } from '~/app/base/RouteEntry';

const skillSquareLayout: LoadScreen = () =>
  import('./square/SkillSquareLayout').then((m) => m.SkillSquareLayout);
const skillDetailPage: LoadScreen = () => import('./square/SkillDetailPage').then((m) => m.SkillDetailPage);

export const skillRoutes: RouteEntry[] = [
  {
    path: '/skillSquare',
    load: skillSquareLayout,
    client: true,
    children: [
      {
        index: true,
        load: () => import('./square/SkillSquarePage').then((m) => m.SkillSquarePage),
        client: true,
      },
      { path: 'detail', load: skillDetailPage, client: true },
    ],
  },
];
