import { Suspense } from 'react';
import { HashRouter } from 'react-router';
import { MarketPane } from '~/market/home/frame/MarketPane';
import { mountScreen } from './mountScreen';

const id = document.documentElement.dataset.pane ?? '';

/** A market that the home knows and doesn't offer yet. */
mountScreen(
  <HashRouter>
    <Suspense>
      <MarketPane id={id} active />
    </Suspense>
  </HashRouter>,
  'inset:0;overflow-y:auto',
);
