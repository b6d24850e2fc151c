import { useTranslation } from 'react-i18next';
import { Icon } from '~/ui/icons/Icon';
import './AssetsWatchlist.css';

const METHODS = [
  ['Text', 'keyboard'],
  ['Excel', 'file'],
  ['Image', 'picture'],
] as const;

/** Tells whoever follows nothing yet how the expert below fills the list. */
export function WatchlistEmptyGuide() {
  const { t } = useTranslation();
  return (
    <div className="assets-watchlist__guide">
      <h2>{t('assetsWatchlistEmptyHeroTitle')}</h2>
      <p>{t('assetsWatchlistEmptyHeroSubtitle')}</p>
      <ul>
        {METHODS.map(([method, icon]) => (
          <li key={method}>
            <Icon name={icon} size={24} />
            <div>
              <b>{t(`assetsWatchlistEmptyMethod${method}Title`)}</b>
              <p>{t(`assetsWatchlistEmptyMethod${method}Desc`)}</p>
            </div>
          </li>
        ))}
      </ul>
    </div>
  );
}
