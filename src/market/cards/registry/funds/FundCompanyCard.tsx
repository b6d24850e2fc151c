/*
 * Shows the company behind a fund: its logo, name and tags, and four figures with their date and
 * rank. The card loads the company by the fund's code and leaves the loading, empty and error
 * states to DataCard. The inner component is rendered only once there is data, so it needs no
 * checks for a missing company.
 */
import { useTranslation } from 'react-i18next';
import { getAppLanguage } from '~/i18n/appLanguage';
import { NO_VALUE } from '~/market/data/quotes/quoteNumberFormat';
import { AvatarImage } from '~/ui/pictures/AvatarImage';
import type { CardProps } from '../CardProps';
import { DataCard } from '../DataCard';
import { useCard } from '../useCard';
import { type FundCompany, fundCompany } from './fundCompany';
import './FundCompanyCard.css';
import './FundPortrait.css';

const TEXTS = { empty: 'assetsFundCompanyEmpty', error: 'assetsFundCompanyError' };
/** In the order of the company's metrics. Revenue and profit come in ten thousands. */
const METRICS = [
  { words: 'ManagementScale', divisor: 1 },
  { words: 'OperatingRevenue', divisor: 10_000 },
  { words: 'TotalValue', divisor: 10_000 },
  { words: 'AnnualizedReturn' },
] as const;

function Company({ company }: { company: FundCompany }) {
  const { t } = useTranslation();
  const { logoUrl, tags, metrics } = company;
  // The English name is used only for English readers and only if there is one; otherwise the
  // plain name stands in.
  const name = (getAppLanguage() === 'en-US' && company.nameEn) || company.name;
  return (
    <>
      <div className="fund-company-card__profile">
        <AvatarImage src={logoUrl} name={name || 'F'} className="fund-company-card__logo" />
        <div>
          <b>{name || NO_VALUE}</b>
          {tags.length > 0 && (
            <p className="fund-company-card__tags">
              {tags.map((tag) => (
                <span key={tag}>{tag}</span>
              ))}
            </p>
          )}
        </div>
      </div>
      <h6 className="fund-company-card__perspective">{t('assetsFundCompanyPerspective')}</h6>
      <dl className="fund-company-card__metrics" aria-label={t('assetsFundCompanyPerspective')}>
        {METRICS.map((metric, index) => {
          // Figures and labels are paired by position alone. The company must bring an entry for
          // every line of METRICS, even if its value is undefined, because it is taken apart here
          // without a check.
          const { date, value, rank } = metrics[index];
          // The entry without a divisor is the return. It is a per cent, left undivided, and has
          // "since establishment" in place of a date.
          const isReturn = !('divisor' in metric);
          // Only undefined counts as missing, so 0 is shown as 0.00. A revenue of 1,234,567 is
          // divided by 10,000 and reads 123.46.
          const figure =
            value === undefined ? undefined : (value / (isReturn ? 1 : metric.divisor)).toFixed(2);
          return (
            <div key={metric.words}>
              <dt>
                {t(`assetsFundCompany${metric.words}`)}
                <small>{isReturn ? t('assetsFundCompanySinceEstablishment') : date || NO_VALUE}</small>
              </dt>
              <dd>
                {figure === undefined
                  ? NO_VALUE
                  : figure + (isReturn ? '%' : t('assetsFundCompanyScaleUnit'))}
                <small>{rank || NO_VALUE}</small>
              </dd>
            </div>
          );
        })}
      </dl>
    </>
  );
}

/** The company behind a fund. */
export function FundCompanyCard({ zoltCode, cardKey, title }: CardProps) {
  const state = useCard(fundCompany, [zoltCode]);
  return (
    <DataCard
      cardKey={cardKey}
      className="orvex-assets-stock-detail__fund-company"
      title={title}
      state={state}
      texts={TEXTS}
    >
      {state.data && <Company company={state.data} />}
    </DataCard>
  );
}
