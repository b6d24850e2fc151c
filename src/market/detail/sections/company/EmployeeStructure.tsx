/*
 * Shows the staff of a company under three tabs: a ring of professions, and bars of revenue or
 * profit per head with the salary line. Revenue and profit read the same loaded salaries, so only
 * two loads serve the three tabs. Where the chosen load has no rows, LoadState takes the chart's
 * place. The chart is keyed by tab, so its legend switches start afresh between revenue and
 * profit.
 */
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { ShareRing } from '~/market/cards/charts/ShareRing';
import { LoadState } from '~/ui/load/LoadState';
import { useLoad } from '~/ui/load/useLoad';
import { CardTabs } from '~/market/cards/frame/CardTabs';
import './CompanyIntroductionCard.css';
import { EmployeeTrendChart } from './EmployeeTrendChart';
import { loadProfessions, loadSalaries } from './employees';

/**
 * Six colours, as many as the standard professions parseProfessions gives; a company's own list
 * may have another length.
 */
const PALETTE = ['#4672F6', '#FA7A20', '#41CEE7', '#FEC710', '#30BFA7', '#E4C557'];
/**
 * "as const" keeps the keys as literal types, from which the type of the tab's state is taken.
 */
const TABS = [
  { key: 'professional', labelKey: 'assetsStockCompanyEmployeeProfessional' },
  { key: 'revenue', labelKey: 'assetsStockCompanyEmployeeRevenue' },
  { key: 'profit', labelKey: 'assetsStockCompanyEmployeeProfit' },
] as const;

/** "销售人员" gives "销售". */
const shortName = (name: string) => name.replace(/(.)人员$/, '$1');

/** What the staff of a mainland company does, and what it brings in. */
export function EmployeeStructure({ zoltCode }: { zoltCode: string }) {
  const { t } = useTranslation();
  const [tab, setTab] = useState<(typeof TABS)[number]['key']>('professional');
  // Both loads are asked for whichever tab is open, so changing tabs changes only which result is
  // shown.
  const professions = useLoad(`professions ${zoltCode}`, (signal) => loadProfessions(zoltCode, signal));
  const salaries = useLoad(`salaries ${zoltCode}`, (signal) => loadSalaries(zoltCode, signal));
  // Kept in a const, this also narrows the type of tab: where it is false, tab is 'revenue' or
  // 'profit', just what the chart takes as its kind.
  const isProfessional = tab === 'professional';
  const shown = isProfessional ? professions : salaries;
  const title = t('assetsStockCompanyEmployeeTitle');
  return (
    <>
      <h6 className="company-introduction__heading">{title}</h6>
      <CardTabs
        items={TABS.map(({ key, labelKey }) => ({ key, label: t(labelKey) }))}
        value={tab}
        onChange={setTab}
        ariaLabel={title}
      />
      {!shown.data?.length && (
        <LoadState
          of={shown}
          waiting={t('assetsLoading')}
          failed={t(
            isProfessional
              ? 'assetsStockCompanyEmployeeComponentsError'
              : 'assetsStockCompanyEmployeeSalaryError',
          )}
          empty={t('assetsStockCompanyEmployeeEmpty')}
          isLine
        />
      )}
      {isProfessional && professions.data && professions.data.length > 0 && (
        <ShareRing
          label={t('assetsStockCompanyEmployeeProfessionalChart')}
          shares={professions.data.map(({ name, percent }) => ({ name: shortName(name), share: percent }))}
          palette={PALETTE}
        />
      )}
      {!isProfessional && salaries.data && salaries.data.length > 0 && (
        <EmployeeTrendChart key={tab} kind={tab} years={salaries.data} />
      )}
    </>
  );
}
