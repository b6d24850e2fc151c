import { unstableSetRender } from 'antd-mobile';
import type { ReactNode } from 'react';
import { createRoot } from 'react-dom/client';
import { Provider } from 'react-redux';
import { appStore } from '~/chat/engine/store/store';
import { getAppLanguage } from '~/i18n/appLanguage';
import { loadTexts } from '~/i18n/loadTexts';
import { initTranslations } from '~/i18n/translate';
import '~/ui/theme.css';

/** Lays a screen of the tests' own over the page, with what the application's parts expect around them. */
export async function mountScreen(screen: ReactNode, style = 'inset:0'): Promise<void> {
  const language = getAppLanguage();
  await loadTexts(language);
  initTranslations(language);
  unstableSetRender((node, container) => {
    const root = createRoot(container);
    root.render(node);
    return async () => root.unmount();
  });
  const place = document.createElement('div');
  place.style.cssText = `position:fixed;z-index:10;background:var(--orvex-surface);${style}`;
  document.body.append(place);
  createRoot(place).render(<Provider store={appStore}>{screen}</Provider>);
}
