import { useLayoutEffect } from 'react';
import { getHostAdapter } from '~/app/host/hostBridge';

/** Hands the reader's theme and rise colour to the style sheets, now and whenever the settings change. */
export function useTheme(): void {
  // Before the first picture, which else would flash in the light theme.
  useLayoutEffect(() => {
    const { settings } = getHostAdapter();
    const apply = () => {
      const { values } = settings.snapshot();
      const theme = values['appearance.effectiveTheme'];
      const { dataset } = document.documentElement;
      dataset.orvexTheme = theme;
      dataset.prefersColorScheme = theme; // the UI kit's own switch
      dataset.orvexRise = values['appearance.upDownColor'] === '1' ? 'green' : 'red';
    };
    apply();
    return settings.subscribe(apply);
  }, []);
}
