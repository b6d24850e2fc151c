import 'antd-mobile/es/global';
import { ConfigProvider, setDefaultConfig } from 'antd-mobile';
import enUS from 'antd-mobile/es/locales/en-US';
import zhCN from 'antd-mobile/es/locales/zh-CN';
import i18next from 'i18next';
import { type ReactNode, useEffect, useState } from 'react';
import { APP_LANGUAGE_CHANGE_EVENT, getAppLanguage } from './appLanguage';
import { loadTexts } from './loadTexts';
import type { AppLanguage } from './normalizeLanguage';

const packs = { 'zh-CN': zhCN, 'en-US': enUS };

const exactLanguage = (code: string): AppLanguage => (code === 'en-US' ? code : 'zh-CN');

/** Its texts are loaded by now. */
function applyLanguage(locale: AppLanguage): AppLanguage {
  if (i18next.language !== locale) void i18next.changeLanguage(locale);
  // Screen readers choose their voice by it.
  document.documentElement.lang = locale;
  // Toasts and dialogs opened by a call stand outside the provider.
  setDefaultConfig({ locale: packs[locale] });
  return locale;
}

/** Switches texts, dates and the UI kit together, at the start and whenever a new language is announced. */
export function LocaleProvider({ children }: { children: ReactNode }) {
  const [locale, setLocale] = useState(() => applyLanguage(exactLanguage(i18next.language)));

  useEffect(() => {
    let wanted: AppLanguage;
    const follow = async (language: AppLanguage) => {
      wanted = language;
      try {
        if (language !== i18next.language) await loadTexts(language);
        if (wanted === language) setLocale(applyLanguage(language));
      } catch (error) {
        // Better the old language than a page of keys; the next start takes the new one.
        console.error('[i18n] The texts did not arrive', error);
      }
    };
    const handleLanguageChange = (event: Event) => {
      const announced = (event as CustomEvent<{ locale?: string } | null>).detail?.locale;
      void follow(announced ? exactLanguage(announced) : getAppLanguage());
    };
    void follow(getAppLanguage());
    window.addEventListener(APP_LANGUAGE_CHANGE_EVENT, handleLanguageChange);
    return () => window.removeEventListener(APP_LANGUAGE_CHANGE_EVENT, handleLanguageChange);
  }, []);

  return <ConfigProvider locale={packs[locale]}>{children}</ConfigProvider>;
}
