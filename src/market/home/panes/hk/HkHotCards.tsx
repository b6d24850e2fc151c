/*
 * Shows two short cards for Hong Kong, editors' picks and a ranking of hot stocks. The data comes
 * in two steps: first both item lists together, then one query for the changes of the codes found
 * in them. The second load is keyed by those codes, so the items can appear before their changes
 * do. A card with no items isn't rendered.
 */
import type { ReactNode } from 'react';
import { loadHotStockRank, loadTodayPicks, type TemplateItem } from '~/market/data/api/loadTemplateData';
import { localizeQuery } from '~/market/data/client/queryLanguageOption';
import { quoteLiteral } from '~/market/data/client/quoteLiteral';
import { signedPercentText, trendOfPercent } from '~/market/data/lists/listRows';
import { queryRows } from '~/market/data/lists/queryRows';
import { cellNumber, cellValueText, normalizeCodes, readColumn } from '~/market/data/quotes/quoteCells';
import { TrendText } from '~/market/data/quotes/TrendText';
import { Card } from '~/ui/cards/Card';
import { SectionHeader } from '~/ui/cards/SectionHeader';
import { useLoad } from '~/ui/load/useLoad';
import './HkHotCards.css';

/**
 * Applies to each of the two lists, so at most six items are shown and queried.
 */
const MOST = 3;
/** From then on the picks are for the next day. */
const CLOSING_HOUR = 17;

/** By the clock of Shanghai, whatever the device's own time zone. */
export const picksTitle = (now = new Date()): string =>
  (now.getUTCHours() + 8) % 24 < CLOSING_HOUR ? '今天炒什么' : '明天炒什么';

/**
 * Both requests run side by side, and the load settles as one: if either rejects, neither list
 * arrives.
 */
async function loadHotItems() {
  const [picks, ranking] = await Promise.all([loadTodayPicks(), loadHotStockRank()]);
  return { picks: picks.slice(0, MOST), ranking: ranking.slice(0, MOST) };
}

/** Changes by code, for items whose template doesn't tell them. */
async function loadChanges(codes: string[]): Promise<Map<string, number | null>> {
  // Codes come from loaded content, so each is quoted as a literal before it goes into the
  // statement.
  const list = codes.map((code) => quoteLiteral(code, '"')).join();
  // The row range equals the number of codes, which leaves room for one row per code.
  const statement = `QVSELECT ROW 1 TO ${codes.length} ZOLTCODE, CHANGERANGE ZCODES (${list}) LATENCY(500 MS)`;
  const rows = await queryRows(localizeQuery(statement));
  // Keys are in upper case, and `changeOf` has to look them up the same way.
  return new Map(
    rows.map((row) => [
      cellValueText(readColumn(row, 'ZOLTCODE')).toUpperCase(),
      cellNumber(readColumn(row, 'CHANGERANGE')),
    ]),
  );
}

interface HotItemProps {
  item: TemplateItem;
  change?: number | null;
  /**
   * The place in the ranking, counted from 1; picks have none. A 0 would be printed as bare text
   * by the `&&` below.
   */
  number?: number;
  note: string;
  onOpen: (code: string) => void;
}

/**
 * An item without a code stays visible but can't be pressed. The change is tested by type and not
 * by truth, so that 0 is still shown while null and undefined are not.
 */
const HotItem = ({ item, change, number, note, onOpen }: HotItemProps) => (
  <button
    type="button"
    className="hk-hot__item"
    disabled={!item.zoltCode}
    onClick={() => onOpen(item.zoltCode)}
  >
    {number && <b className={`hk-hot__number ${number === 1 ? 'is-first' : ''}`}>{number}</b>}
    <span className="hk-hot__text">
      <span>{item.title}</span>
      {note && <small>{note}</small>}
    </span>
    {typeof change === 'number' && (
      <TrendText trend={trendOfPercent(change)}>{signedPercentText(change)}</TrendText>
    )}
  </button>
);

const HotCard = ({ title, children }: { title: string; children: ReactNode }) => (
  <Card>
    <SectionHeader title={title} />
    {children}
  </Card>
);

/** What editors point to today, and the shares that are traded most. */
export function HkHotCards({ onOpen }: { onOpen: (code: string) => void }) {
  // Empty lists stand in until the load has data, so the code below needs no separate waiting
  // state.
  const { picks, ranking } = useLoad('hong kong hot items', loadHotItems).data ?? { picks: [], ranking: [] };
  const codes = normalizeCodes([...picks, ...ranking].map(({ zoltCode }) => zoltCode));
  // The joined codes are the key, so another set of items leads to another query.
  const changes = useLoad(codes.join(), () => loadChanges(codes)).data;
  // The template's own figure wins, even when it is 0; the queried one fills in for null or
  // undefined.
  const changeOf = ({ pct, zoltCode }: TemplateItem) => pct ?? changes?.get(zoltCode.toUpperCase());
  return (
    <>
      {picks.length > 0 && (
        <HotCard title={picksTitle()}>
          {picks.map((item) => (
            <HotItem
              key={item.zoltCode + item.title}
              item={item}
              change={changeOf(item)}
              note={item.detail}
              onOpen={onOpen}
            />
          ))}
        </HotCard>
      )}
      {ranking.length > 0 && (
        <HotCard title="热股排行">
          {ranking.map((item, place) => (
            <HotItem
              key={item.zoltCode + item.title}
              item={item}
              number={place + 1}
              change={changeOf(item)}
              note={item.tag}
              onOpen={onOpen}
            />
          ))}
        </HotCard>
      )}
    </>
  );
}
