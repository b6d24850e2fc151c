import { getHostAdapter } from '~/app/host/hostBridge';

/** Hands the reader's theme and rise colour to the style sheets, now and whenever the settings change. */
export function followTheme(): void {
  const { settings } = getHostAdapter();
  const apply = () => {
    const { values } = settings.snapshot();
    const theme = values['appearance.effectiveTheme'];
    const { dataset, style } = document.documentElement;
    dataset.orvexTheme = theme;
    dataset.prefersColorScheme = theme; // the UI kit's own switch
    dataset.orvexRise = values['appearance.upDownColor'] === '1' ? 'green' : 'red';
    // The browser paints the page by this until the style sheets are there.
    style.colorScheme = theme;
  };
  apply();
  settings.subscribe(apply);
}
