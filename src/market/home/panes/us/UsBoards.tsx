/*
 * Shows two groups of board cards, industries and concepts, each board beside its leading share.
 * The boards come from two live queries; useBoardLeaders turns each list into a map from board
 * code to leader. The leaders of both maps then share one live subscription, whose rows refresh
 * the prices between two lookups. Until a group has boards, placeholder cards fill it.
 */
import { useTranslation } from 'react-i18next';
import type { IndexQuoteRow } from '~/market/data/lists/listRows';
import { useLiveIndexList } from '~/market/data/lists/useLiveIndexList';
import { useLiveQueryRows } from '~/market/data/lists/useLiveQueryRows';
import { NO_VALUE } from '~/market/data/quotes/quoteNumberFormat';
import { TrendText } from '~/market/data/quotes/TrendText';
import type { Leaders } from './boardLeaders';
import { QuoteCards } from '../QuoteCards';
import './UsBoards.css';
import { useBoardLeaders } from './useBoardLeaders';
import {
  boardStatement,
  readUsBoard,
  US_BOARD_SETS,
  type UsBoard,
  type UsQuoteRow,
  usPriceText,
} from './usRows';

/** They keep the place until the boards are there, and when they don't come. */
const NO_BOARDS: readonly UsBoard[] = Array.from({ length: 6 }, () => ({
  zoltCode: '',
  name: NO_VALUE,
  changeRateText: NO_VALUE,
  trend: 'flat',
  sectorKey: '',
  sectorFallbackKey: '',
}));

type OpenBoard = (code: string) => void;

/**
 * The leader is what the lookup found and leaderRow its live quote; either may be absent while the
 * board itself is already shown.
 */
interface UsBoardCardProps {
  board: UsBoard;
  leader?: UsQuoteRow;
  leaderRow?: IndexQuoteRow;
  onOpen: OpenBoard;
}

function UsBoardCard({ board, leader, leaderRow, onOpen }: UsBoardCardProps) {
  // The live row wins over the lookup's older figures, but the name below still comes from the
  // leader, so a live row alone never names a share.
  const quote = leaderRow ?? leader;
  return (
    <button
      type="button"
      className="us-board"
      disabled={!board.zoltCode}
      onClick={() => onOpen(board.zoltCode)}
    >
      <span className="us-board__name">{board.name}</span>
      <TrendText trend={board.trend} className="us-board__change">
        {board.changeRateText}
      </TrendText>
      <span className="us-board__leader">{leader?.name ?? NO_VALUE}</span>
      <TrendText trend={quote?.trend ?? 'flat'} className="us-board__quote">
        {quote ? `${usPriceText(quote.price)} ${quote.changeRateText}` : NO_VALUE}
      </TrendText>
    </button>
  );
}

/** The strongest boards of both kinds, each with its strongest share. */
export function UsBoards({ onOpen }: { onOpen: OpenBoard }) {
  const { t } = useTranslation();
  const industries = useLiveQueryRows(boardStatement(US_BOARD_SETS.industry), readUsBoard).rows;
  const concepts = useLiveQueryRows(boardStatement(US_BOARD_SETS.concept), readUsBoard).rows;
  const industryLeaders = useBoardLeaders(industries);
  const conceptLeaders = useBoardLeaders(concepts);
  // A share that leads several boards appears here once for each of them.
  const codes = [industryLeaders, conceptLeaders].flatMap((leaders) =>
    Array.from(leaders.values(), ({ zoltCode }) => zoltCode),
  );
  const live = useLiveIndexList(codes).rows;
  // Placeholders have no code, so they find no leader, their buttons are disabled, and their place
  // serves as the React key, which an empty code shared by six cards couldn't.
  const cards = (boards: readonly UsBoard[], leaders: Leaders) =>
    (boards.length ? boards : NO_BOARDS).map((board, place) => {
      const leader = leaders.get(board.zoltCode);
      return (
        <UsBoardCard
          key={board.zoltCode || place}
          board={board}
          leader={leader}
          leaderRow={live.find(({ zoltCode }) => zoltCode === leader?.zoltCode)}
          onOpen={onOpen}
        />
      );
    });
  return (
    <>
      <QuoteCards title={t('stockHomeMarketUsIndustry')}>{cards(industries, industryLeaders)}</QuoteCards>
      <QuoteCards title={t('stockHomeMarketUsConcept')}>{cards(concepts, conceptLeaders)}</QuoteCards>
    </>
  );
}
