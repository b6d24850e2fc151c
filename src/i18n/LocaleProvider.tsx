import { ConfigProvider, setDefaultConfig } from 'antd-mobile';
import enUS from 'antd-mobile/es/locales/en-US';
import zhCN from 'antd-mobile/es/locales/zh-CN';
import i18next from 'i18next';
import { type ReactNode, useEffect, useState } from 'react';
import { dateLib } from '~/app/base/text/dateLib';
import { APP_LANGUAGE_CHANGE_EVENT, getAppLanguage } from './appLanguage';

const packs = { 'zh-CN': zhCN, 'en-US': enUS };

function applyLanguage(language: string): keyof typeof packs {
  const locale = language === 'en-US' ? 'en-US' : 'zh-CN';
  dateLib.locale(locale === 'en-US' ? 'en' : 'zh-cn');
  if (i18next.language !== locale) void i18next.changeLanguage(locale);
  // Screen readers choose their voice by it.
  document.documentElement.lang = locale;
  // Toasts and dialogs opened by a call stand outside the provider.
  setDefaultConfig({ locale: packs[locale] });
  return locale;
}

/** Switches texts, dates and the UI kit together, at the start and whenever a new language is announced. */
export function LocaleProvider({ children }: { children: ReactNode }) {
  const [locale, setLocale] = useState(() => applyLanguage(getAppLanguage()));

  useEffect(() => {
    const handleLanguageChange = (event: Event) => {
      const announced = (event as CustomEvent<{ locale?: string } | null>).detail?.locale;
      setLocale(applyLanguage(announced || getAppLanguage()));
    };
    window.addEventListener(APP_LANGUAGE_CHANGE_EVENT, handleLanguageChange);
    return () => window.removeEventListener(APP_LANGUAGE_CHANGE_EVENT, handleLanguageChange);
  }, []);

  return <ConfigProvider locale={packs[locale]}>{children}</ConfigProvider>;
}
