/*
 * Lists the present managers of a fund with their career, returns and time in office. The data is
 * kept by the fund manager module and not by this card's own loader, which is why a retry has to
 * clear it there first. The card passes each manager on together with the fund's REIT flag, which
 * decides whether returns are shown at all. Missing numbers are null here and turn into the
 * placeholder.
 */
import { useTranslation } from 'react-i18next';
import { forAccount } from '~/app/net/forAccount';
import { trendOfRate } from '~/market/data/lists/listRows';
import { NO_VALUE } from '~/market/data/quotes/quoteNumberFormat';
import { TrendText } from '~/market/data/quotes/TrendText';
import {
  type FundManager,
  fundManagerImageUrl,
  invalidateFundManagerCard,
  loadFundManagerCard,
} from '~/market/detail/funds/fundManagers';
import { AvatarImage } from '~/ui/pictures/AvatarImage';
import type { CardProps } from '../CardProps';
import { DataCard } from '../DataCard';
import { useCard } from '../useCard';
import './FundManagerCard.css';
import './FundPortrait.css';

const TEXTS = { empty: 'assetsFundManagerEmpty', error: 'assetsFundManagerError' };
/**
 * A year is taken as 365 days flat; leap days are not made up for.
 */
const DAYS_OF_A_YEAR = 365;

/** They are kept where they are loaded. */
const cards = forAccount((zoltCode: string) => loadFundManagerCard({ zoltCode }), { minutes: 0 });

/**
 * Only a tail of ".00" is cut: 3 reads "3", but 3.5 reads "3.50". A null skips the whole chain and
 * ends at the placeholder.
 */
const yearsText = (value: number | null) => value?.toFixed(2).replace(/\.00$/, '') ?? NO_VALUE;
/**
 * Adds only the plus, as a negative number brings its own minus: 12.5 reads "+12.50%", and 0 reads
 * "0%".
 */
const returnText = (value: number | null) =>
  value === null ? NO_VALUE : `${value > 0 ? '+' : ''}${yearsText(value)}%`;

function Manager({ manager, isReits }: { manager: FundManager; isReits: boolean }) {
  const { t } = useTranslation();
  const { name, awardCount, managerYears, annualReturn, termReturn, startDate, totalDays } = manager;
  const years = Math.floor((totalDays ?? 0) / DAYS_OF_A_YEAR);
  // 800 days give 2 years and 70 days. Below 365 the years are left out, and an exact multiple
  // still names 0 days. Null means unknown and is told apart from 0, which reads as 0 days.
  const tenure =
    totalDays === null
      ? NO_VALUE
      : (years > 0 ? years + t('assetsFundManagerYearUnit') : '') +
        (totalDays % DAYS_OF_A_YEAR) +
        t('assetsFundManagerDayUnit');
  // The avatar is given the last character of the name. Array.from splits by code point, so a rare
  // character that takes two UTF-16 units isn't cut in half. For REITs both the yearly return and
  // the return of the term are left out.
  return (
    <li className="fund-manager-card__item">
      <div className="fund-manager-card__person">
        <AvatarImage
          src={fundManagerImageUrl(manager.imageId)}
          name={Array.from(name).pop()}
          fallbackChar="基"
          className="fund-manager-card__avatar"
        />
        <div>
          <b>{name || NO_VALUE}</b>
          {awardCount > 0 && (
            <span className="fund-manager-card__award">
              {t('assetsFundManagerAwardCount', { count: awardCount })}
            </span>
          )}
          <p className="fund-manager-card__career">
            {t('assetsFundManagerCareerYears', { years: yearsText(managerYears) })}
            {!isReits &&
              t('assetsFundManagerCareerSeparator') +
                t('assetsFundManagerAnnualReturn', { value: returnText(annualReturn) })}
          </p>
        </div>
      </div>
      <dl>
        {!isReits && (
          <div>
            <dt>{t('assetsFundManagerTermReturn')}</dt>
            <dd>
              <TrendText trend={trendOfRate(termReturn)}>{returnText(termReturn)}</TrendText>
            </dd>
          </div>
        )}
        <div>
          <dt>{t('assetsFundManagerCurrentTerm')}</dt>
          <dd>
            {startDate || NO_VALUE}~{t('assetsFundManagerToPresent')}
          </dd>
        </div>
        <div>
          <dt>{t('assetsFundManagerTermLength')}</dt>
          <dd>{tenure}</dd>
        </div>
      </dl>
    </li>
  );
}

/** Who manages a fund at present, and with what success. */
export function FundManagerCard({ zoltCode, cardKey, title }: CardProps) {
  const { t } = useTranslation();
  // A reply without managers counts as empty, though it is an object and so not missing itself.
  const state = useCard(cards, [zoltCode], ({ managers }) => !managers.length);
  // The order matters: the kept result has to go before the new try, or that would be answered
  // with the old one again.
  const retry = () => {
    invalidateFundManagerCard(zoltCode);
    state.retry();
  };
  // Until there is data the list is empty and the fund is treated as no REIT.
  const { isReits = false, managers = [] } = state.data ?? {};
  return (
    <DataCard
      cardKey={cardKey}
      className="orvex-assets-stock-detail__fund-manager"
      title={title || t('assetsFundManagerTitle')}
      state={{ ...state, retry }}
      texts={TEXTS}
    >
      <ul className="fund-manager-card__list">
        {managers.map((manager) => (
          <Manager key={manager.managerId || manager.name} manager={manager} isReits={isReits} />
        ))}
      </ul>
    </DataCard>
  );
}
