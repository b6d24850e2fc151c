import { memo, Suspense } from 'react';
import { useRoutes } from 'react-router';
import { useAppLanguage } from '~/i18n/useAppLanguage';
import { buildRoutes } from './routeTable';

/** Every screen of the application, by the path in the address. */
export const AppRoutes = memo(function AppRoutes() {
  useAppLanguage();
  return <Suspense>{useRoutes(buildRoutes())}</Suspense>;
});
