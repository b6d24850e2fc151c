/*
 * Splits a folder path into one button per level, from the library's root down, and hands the path
 * of the pressed level to the caller.
 */
import { useTranslation } from 'react-i18next';
import { pressableWhen } from '~/ui/controls/pressableWhen';
import './FolderTrail.css';

interface FolderTrailProps {
  path: string;
  disabled: boolean;
  onOpen: (path: string) => void;
}

/** The way down to a folder; each step leads back to it. */
export function FolderTrail({ path, disabled, onOpen }: FolderTrailProps) {
  const { t } = useTranslation();
  // The filter drops the empty part that splitting "" gives, so the root has a single step.
  const names = path.split('/').filter(Boolean);
  return (
    <nav className="orvex-work-trail" aria-label={t('work.folderLocation')}>
      {['', ...names].map((name, depth) => {
        // For "a/b", depth 0 gives "" (the root), depth 1 "a" and depth 2 "a/b"; the last equals
        // path and can't be pressed.
        const folder = names.slice(0, depth).join('/');
        return (
          <span key={folder}>
            {depth > 0 && ' / '}
            <button type="button" {...pressableWhen(!disabled && folder !== path, () => onOpen(folder))}>
              {name || t('work.fileLibrary')}
            </button>
          </span>
        );
      })}
    </nav>
  );
}
