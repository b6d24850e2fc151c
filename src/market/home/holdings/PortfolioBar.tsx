import { useTranslation } from 'react-i18next';
import type { Portfolio } from '~/market/data/api/portfolioRecords';
import { Button } from '~/ui/controls/Button';
import { IconButton } from '~/ui/controls/IconButton';
import { Icon } from '~/ui/icons/Icon';
import { useAppLanguage } from '~/i18n/useAppLanguage';
import { HOLDINGS_CURRENCIES } from './holdingsCurrencies';
import './PortfolioBar.css';

interface PortfolioBarProps {
  portfolios: readonly Portfolio[];
  selectedId?: string;
  currency: string;
  onSelect: (id: string) => void;
  onDelete: (portfolio: Portfolio) => void;
  onAdd: () => void;
  onChooseCurrency: () => void;
  onRefresh: () => void;
}

export function PortfolioBar({
  portfolios,
  selectedId,
  currency,
  onSelect,
  onDelete,
  onAdd,
  onChooseCurrency,
  onRefresh,
}: PortfolioBarProps) {
  const { t } = useTranslation();
  const isEnglish = useAppLanguage().startsWith('en');
  const { label } = HOLDINGS_CURRENCIES.find(({ code }) => code === currency) ?? {};
  return (
    <div className="portfolio-bar">
      <div className="portfolio-bar__chips">
        {portfolios.map((portfolio) => {
          const { id, name } = portfolio;
          const isSelected = id === selectedId;
          return (
            <div key={id} className={`portfolio-chip${isSelected ? ' is-active' : ''}`}>
              <button
                type="button"
                className="portfolio-chip__name"
                aria-pressed={isSelected}
                onClick={() => onSelect(id)}
              >
                {name}
              </button>
              <IconButton
                icon="close"
                className="portfolio-chip__delete"
                label={`${t('assetsHoldingsDeleteGroup')} ${name}`}
                onClick={() => onDelete(portfolio)}
              />
            </div>
          );
        })}
        <button type="button" className="portfolio-bar__add" onClick={onAdd}>
          + {t('assetsHoldingsAddGroup')}
        </button>
      </div>
      <div className="portfolio-bar__tools">
        <Button isSmall className="portfolio-bar__currency" onClick={onChooseCurrency}>
          {(!isEnglish && label) || currency}
          <Icon name="down" />
        </Button>
        <Button isSmall onClick={onRefresh}>
          {t('assetsHoldingsRefresh')}
        </Button>
      </div>
    </div>
  );
}
