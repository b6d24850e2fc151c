import { translate } from '~/i18n/translate';

/**
 * Where a file lies in its project's store. Experts write these paths: one that leads out of the project is refused,
 * in words for the user.
 */
export function checkedStoragePath(path: string): string {
  const clean = path.trim().replace(/^\/+/, '');
  if (!clean || clean.split(/[\\/]/).some((part) => /^\.{0,2}$/.test(part)))
    throw new Error(translate('work.invalidFilePath'));
  return clean;
}

/** The same as conversations name it: below "project/". */
export const projectFilePath = (path: string): string =>
  `project/${checkedStoragePath(checkedStoragePath(path).replace(/^project\/+/, ''))}`;
