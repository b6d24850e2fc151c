import { useTranslation } from 'react-i18next';
import { textOf } from '~/app/base/records/read';
import { forAccount } from '~/app/net/forAccount';
import { reportGatewayCommand, reportLanguage } from '~/market/data/api/reportGateway';
import { normalizeReportDate } from '~/market/data/api/reportValues';
import { commandCode } from '~/market/data/client/commandCode';
import { NO_VALUE } from '~/market/data/quotes/quoteNumberFormat';
import type { CardProps } from '../CardProps';
import { DataCard } from '../DataCard';
import { reportRows } from '../replyRows';
import { useCard } from '../useCard';
import './IndexBaseInfoCard.css';

/** Where each fact lies when the reply doesn't name its columns, and its words. */
const FACTS = [
  ['_indexName_CH', 0, 'Name'],
  ['_indexCode', 2, 'Code'],
  ['_baseDate', 4, 'BaseDate'],
  ['_basePoint', 5, 'BasePoint'],
  ['_weightingWay', 8, 'WeightingWay'],
  ['_issueOrgan', 7, 'IssueOrgan'],
  ['_componentNumber', 10, 'ComponentNumber'],
  ['_indexIntro', 11, 'Intro'],
] as const;

export function parseIndexFacts(reply: unknown): string[] {
  const [cell = () => undefined] = reportRows(reply, 'INDEX_INFO_REQUEST_FAILED', { hasColumns: true });
  return FACTS.map(([name, position]) => {
    const value = cell(name, position);
    if (name === '_baseDate') return normalizeReportDate(value);
    return textOf(value)
      .replace(/^概要：/, '')
      .trim();
  });
}

const indexFacts = forAccount((zoltCode: string, lan: string) => async (signal) => {
  const code = commandCode(zoltCode);
  if (!code) return [];
  return parseIndexFacts(
    await reportGatewayCommand(
      `report name=Kv9.Index.IndexBaseInfo21 zoltCode=[${code}] ShowColumnName=[all] lan=${lan}`,
      signal,
    ),
  );
});

const TEXTS = { empty: 'assetsStockIndexBaseInfoEmpty', error: 'assetsStockIndexBaseInfoError' };

/** What an index is made of, and since when. */
export function IndexBaseInfoCard({ zoltCode, cardKey, title }: CardProps) {
  const { t } = useTranslation();
  const state = useCard(indexFacts, [zoltCode, reportLanguage()]);
  return (
    <DataCard cardKey={cardKey} title={title} state={state} texts={TEXTS}>
      <dl className="index-base-info">
        {FACTS.map(([name, , words], index) => (
          <div key={name} className={name === '_indexIntro' ? 'index-base-info__row--full' : undefined}>
            <dt>{t(`assetsStockIndexBaseInfo${words}`)}</dt>
            <dd>{state.data?.[index] || NO_VALUE}</dd>
          </div>
        ))}
      </dl>
    </DataCard>
  );
}
