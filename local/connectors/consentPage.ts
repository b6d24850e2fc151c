/*
 * Builds the pages on which a user agrees or refuses and then reads the outcome. The form has no
 * action, so it posts "yes" or "no" to its own address.
 */
import { outsidePage } from '../outsidePage';
import type { Consent } from './ConnectorBook';

/** A provider's own page, far from the application. */
export const consentPage = ({ entry, asksFor }: Consent) =>
  outsidePage(
    '授权',
    `<h1>${entry.nameCn}</h1>
<p>${asksFor === 'registration' ? '为 Orvex 创建一个应用？' : '允许 Orvex 读取你的内容？'}</p>
<form method="post"><button name="answer" value="yes">同意</button><button name="answer" value="no">拒绝</button></form>`,
  );

export const donePage = (words: string) => outsidePage('授权', `<p>${words}</p>`);
