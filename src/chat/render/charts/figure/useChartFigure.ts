import { useEffect, useState } from 'react';
import { translate } from '~/i18n/translate';
import type { ChartFigure } from './ChartFigure';
import { failureText } from './failureText';
import { type FigureLibrary, loadFigureLibrary, preloadFigureLibrary } from './figureLibrary';
import { loadFigure } from './loadFigure';

export type FigureState =
  | { status: 'loading' }
  | { status: 'failed'; text: string }
  | { status: 'ready'; figure: ChartFigure; library: FigureLibrary };

/** These lie on maps that the library would fetch from a public host, piece by piece. */
const ON_TILES = /^(?:scatter|density|choropleth)map/;

async function load(source: string, contextId: string): Promise<FigureState> {
  preloadFigureLibrary();
  try {
    const figure = await loadFigure(source, contextId);
    if (figure.data.some(({ type = '' }) => ON_TILES.test(type)))
      throw new Error(translate('figure.unknownKind'));
    const library = await loadFigureLibrary(figure.data).catch((error: unknown) => {
      console.error('Chart library not loaded:', error);
      throw new Error(translate('figure.libraryFailed'));
    });
    return { status: 'ready', figure, library };
  } catch (error) {
    console.error('Chart not loaded:', error);
    return { status: 'failed', text: failureText(error) || translate('chart_data_load_failed') };
  }
}

const loading: FigureState = { status: 'loading' };

/** Loads a figure together with what draws it, as soon as there is a source. */
export function useChartFigure(source: string, contextId: string) {
  const key = JSON.stringify([source, contextId]);
  const [outcome, setOutcome] = useState({ key: '', state: loading });

  useEffect(() => {
    if (!source) return undefined;
    let isWanted = true;
    void load(source, contextId).then((state) => isWanted && setOutcome({ key, state }));
    return () => {
      isWanted = false;
    };
  }, [source, contextId, key]);

  return {
    state: outcome.key === key ? outcome.state : loading,
    fail: (text: string) => setOutcome({ key, state: { status: 'failed', text } }),
  };
}
