import type { EnvironmentConfig } from '@rsbuild/core';

const splash = 'orvex-splash-navigation';

/**
 * Pages and scripts that the phone uses without the application, so they are built apart. The phone knows their
 * addresses; whatever else a page needs lies beside it.
 */
export const pages: EnvironmentConfig = {
  source: {
    entry: {
      'orvex-info/qelm-ios': './src/pages/report/qelmInfoPage.ts',
      [splash]: { import: './src/pages/splash/splashNavigation.ts', html: false },
    },
  },
  html: { template: './src/pages/report/page.html' },
  output: {
    assetPrefix: 'auto',
    distPath: { js: '', css: '' },
    filename: {
      js: ({ chunk }) => (chunk?.name === splash ? '[name].js' : '[name].[contenthash:8].js'),
      css: '[name].[contenthash:8].css',
    },
    copy: [{ from: './src/pages/report/report_medal.png', to: 'orvex-info/report_medal.png' }],
  },
  splitChunks: false,
  // The application's environment ships these.
  server: { publicDir: false },
};
