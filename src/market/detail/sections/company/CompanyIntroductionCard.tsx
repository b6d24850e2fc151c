/*
 * Draws the card that introduces a company, from two loads that run side by side: the
 * introduction, which decides the state of the whole card, and the profile, which only adds the
 * picture and the mainland industry. The market read from the code decides which rows appear and
 * whether the staff section follows. The issue price comes from the page's quote and the
 * industry's change from a live index list, each in a small component of its own, so their updates
 * don't redraw the card. The introduction's text is also passed on through useTellFacts.
 */
import { useMemo, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { DataCard } from '~/market/cards/registry/DataCard';
import { useLiveIndexList } from '~/market/data/lists/useLiveIndexList';
import { signedPercentText, trendOfPercent } from '~/market/data/lists/listRows';
import { cellNumber } from '~/market/data/quotes/quoteCells';
import { NO_VALUE } from '~/market/data/quotes/quoteNumberFormat';
import { TrendText } from '~/market/data/quotes/TrendText';
import { useLoad } from '~/ui/load/useLoad';
import { useTellFacts } from '../../context/SecurityFacts';
import { cardStateOf } from '~/market/cards/frame/cardStateOf';
import { usePageRetry } from '~/market/cards/frame/PageRetry';
import type { SectionProps } from '~/market/cards/frame/SectionProps';
import { useSecurityQuote } from '../../quote/useSecurityQuote';
import './CompanyIntroductionCard.css';
import { EmployeeStructure } from './EmployeeStructure';
import { IntroductionText } from './IntroductionText';
import {
  type CompanyIntroduction,
  companyMarketOf,
  loadCompanyIntroduction,
  loadCompanyProfile,
} from './loadCompanyIntroduction';

/**
 * Tests the type, not the truth, of the rate, so that 0 is still shown while null and undefined
 * draw nothing.
 */
function Change({ rate }: { rate: number | null | undefined }) {
  return (
    typeof rate === 'number' && <TrendText trend={trendOfPercent(rate)}>{signedPercentText(rate)}</TrendText>
  );
}

function IssuePrice() {
  const { t } = useTranslation();
  // The selector builds a new object each time; the shallow comparison in useSecurityQuote keeps
  // that from causing a redraw.
  const { price, change } = useSecurityQuote((quote) => ({
    price: quote.issuePrice,
    change: quote.issuePriceChangePercentage,
  }));
  // Without a price, the unit and the change since listing are left out too.
  if (!price) return NO_VALUE;
  return (
    <>
      {price}
      {t('assetsStockCompanyYuan')}
      {t('assetsStockCompanySinceListing')}
      <Change rate={cellNumber(change)} />
    </>
  );
}

/** Follows the industry's index. */
function IndustryChange({ code }: { code: string }) {
  // Keeps the same array while the code is the same, so the hook isn't handed a new list at each
  // draw. Until a row arrives, the rate is undefined and Change draws nothing.
  const codes = useMemo(() => [code], [code]);
  return <Change rate={useLiveIndexList(codes).rows[0]?.changeRate} />;
}

/**
 * A share read as 12.3 becomes "12.30%", and one that isn't a number is shown as it came. Name and
 * share together give "name(12.30%)", one alone stands by itself, and neither gives NO_VALUE.
 */
function holderText({ holderName, holderPct }: CompanyIntroduction): string {
  const percent = cellNumber(holderPct);
  const share = percent === null ? holderPct : `${percent.toFixed(2)}%`;
  return (holderName && share ? `${holderName}(${share})` : holderName || share) || NO_VALUE;
}

function Picture({ address }: { address: string | undefined }) {
  const { t } = useTranslation();
  // Remembers the address that failed rather than a plain flag, so a new address is tried at once
  // without a reset.
  const [failed, setFailed] = useState('');
  return address && address !== failed ? (
    <img
      className="company-introduction__picture"
      src={address}
      alt={t('assetsStockCompanyImage')}
      referrerPolicy="no-referrer"
      onError={() => setFailed(address)}
    />
  ) : (
    <span
      className="company-introduction__picture"
      role="img"
      aria-label={t('assetsStockCompanyDefaultImage')}
    />
  );
}

/** What a company is, who owns it, and on the mainland who works there. */
export function CompanyIntroductionCard({ zoltCode }: SectionProps) {
  const { t } = useTranslation();
  const market = companyMarketOf(zoltCode);
  const isMainland = market === 'cn';
  const introduction = useLoad(`introduction ${zoltCode}`, (signal) =>
    loadCompanyIntroduction(zoltCode, signal),
  );
  // For an unsupported market the key is false instead of a text. A failed profile doesn't show as
  // an error, since the card's state is built from the introduction alone.
  const profile = useLoad(market !== 'unsupported' && `profile ${zoltCode}`, (signal) =>
    loadCompanyProfile(zoltCode, signal),
  );
  usePageRetry(profile.retry);
  // Both retries go to usePageRetry, but the card's retry is the one returned for the
  // introduction.
  const retryAll = usePageRetry(introduction.retry);
  const { data } = introduction;
  const text = data?.text;
  // The memo keeps the same object while the text is unchanged; without text, undefined is passed.
  useTellFacts(useMemo(() => (text ? { companyIntroduction: text } : undefined), [text]));

  // On the mainland the profile's industry comes first. Until it arrives, or if it is empty, the
  // introduction's own is shown.
  const industry = (isMainland && profile.data?.industryName) || data?.industry || NO_VALUE;
  // Industry stands first outside the mainland, and after the issue price on it. The labels serve
  // as React keys below, so no two rows may share one.
  const rows = data && [
    ...(isMainland ? [] : [{ label: t('assetsStockCompanyIndustry'), value: industry }]),
    {
      label: t(
        data.dateType === 'inception' ? 'assetsStockCompanyInceptionDate' : 'assetsStockCompanyListedDate',
      ),
      value: data.date || NO_VALUE,
    },
    ...(isMainland
      ? [
          { label: t('assetsStockCompanyIssuePrice'), value: <IssuePrice /> },
          {
            label: t('assetsStockCompanyIndustry'),
            value: (
              <>
                {industry} {profile.data?.industryCode && <IndustryChange code={profile.data.industryCode} />}
              </>
            ),
          },
        ]
      : []),
    { label: t('assetsStockCompanyController'), value: data.controller || NO_VALUE },
    { label: t('assetsStockCompanyMajorHolder'), value: holderText(data) },
  ];
  return (
    <DataCard
      cardKey="companyIntroduction"
      title={t('assetsStockCompanyIntro')}
      state={{ ...cardStateOf(introduction), retry: retryAll }}
      texts={{ empty: 'assetsStockCompanyIntroductionEmpty', error: 'assetsStockCompanyIntroductionError' }}
    >
      {data && rows && (
        <>
          <div className="company-introduction__head">
            <Picture address={profile.data?.picture} />
            <p>
              <b>{data.companyName || NO_VALUE}</b>
              {data.address || NO_VALUE}
            </p>
          </div>
          <dl className="company-introduction__facts">
            {rows.map(({ label, value }) => (
              <div key={label}>
                <dt>{label}</dt>
                <dd>{value}</dd>
              </div>
            ))}
          </dl>
          <h6 className="company-introduction__heading">{t('assetsStockCompanyIntro')}</h6>
          <IntroductionText text={data.text || NO_VALUE} />
          {isMainland && <EmployeeStructure zoltCode={zoltCode} />}
        </>
      )}
    </DataCard>
  );
}
