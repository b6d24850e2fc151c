/*
 * Shows three summary figures and a list of people for a company on the mainland market. The
 * loader takes summary and people from one reply and passes the people through managementPeople,
 * which selects and sorts them, so the list is drawn in the order it gets. Introductions are cut
 * to a fixed length only when drawn.
 */
import { useTranslation } from 'react-i18next';
import { type Fields, textOf } from '~/app/base/records/read';
import { forAccount } from '~/app/net/forAccount';
import { loadCurrentManagement } from '~/market/data/api/cloudCommands';
import { tradingMarketOf } from '~/market/data/calendar/tradingSessionCalendar';
import type { SectionProps } from '../../frame/SectionProps';
import { DataCard } from '../../registry/DataCard';
import { useCard } from '../../registry/useCard';
import { FigureGrid } from '../parts/FigureGrid';
import './CurrentManagementSection.css';
import { formatManagementFigure, managementPeople } from './managementPeople';

const TEXTS = { empty: 'assetsEmpty', error: 'assetsError' };
const SUMMARY = [
  ['holdingNumber', 'assetsStockDetailCurrentManageHolding'],
  ['salary', 'assetsStockDetailCurrentManageSalaryTotal'],
  ['averageSalary', 'assetsStockDetailCurrentManageSalaryAverage'],
] as const;
const MOST_CHARACTERS = 60;

/** Whole characters, also those that take two places. */
function shortened(text: string): string {
  // Array.from splits by code point, where slicing the string itself could cut a surrogate pair in
  // half. A text of 60 characters stays as it is; one of 61 becomes its first 60 and an ellipsis.
  const characters = Array.from(text);
  return characters.length > MOST_CHARACTERS ? `${characters.slice(0, MOST_CHARACTERS).join('')}…` : text;
}

const boards = forAccount(
  (code: string) => async (signal) => {
    const { summary, people } = await loadCurrentManagement(code, signal);
    // A missing summary becomes an empty record, whose figures all read as NO_VALUE, so the people
    // can still be shown without it.
    return { summary: summary ?? ({} as Fields), people: managementPeople(people) };
  },
  { minutes: 5 },
);

/** Who runs a mainland company, and what they hold and earn. */
export function CurrentManagementSection({
  zoltCode,
  marketType,
}: Pick<SectionProps, 'zoltCode' | 'marketType'>) {
  const { t } = useTranslation();
  const isMainland = tradingMarketOf(marketType, zoltCode) === 'CN';
  // Hooks have to run in the same order on each render, so the market is checked here by a null
  // key and only afterwards by the early return.
  const state = useCard(boards, isMainland ? [zoltCode] : null);
  // These defaults cover the time before there is data; the people default also makes the length
  // check below possible.
  const { summary = {}, people = [] } = state.data ?? {};
  if (!isMainland) return null;
  return (
    <DataCard title={t('assetsStockDetailCurrentManageTitle')} state={state} texts={TEXTS}>
      <FigureGrid
        columns={3}
        figures={SUMMARY.map(([key, label]) => ({
          label: t(label),
          value: formatManagementFigure(summary[key]),
        }))}
      />
      <ul className="current-management">
        {people.map(({ name, duty, introduction }, place) => (
          <li key={place}>
            <b>{name}</b>
            {duty && <span>{duty}</span>}
            {introduction && <p>{shortened(textOf(introduction))}</p>}
          </li>
        ))}
      </ul>
      {people.length === 0 && <p className="current-management__none">{t('assetsEmpty')}</p>}
    </DataCard>
  );
}
