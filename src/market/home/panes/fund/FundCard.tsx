/*
 * Shows a fund or a fund manager as a card that can be pressed. A fund opens through the caller's
 * onOpen, while its report and the managers open as pages of the fund site in the host. Figures
 * and texts come from the relation's columns, which are read by position, and parts without data
 * are left out.
 */
import { openUrlInHost } from '~/app/host/navigation/openInHost';
import { fundSitePage } from '~/app/base/settings';
import type { FundRelation } from '~/market/data/api/fundService';
import type { Trend } from '~/market/data/quotes/quoteCells';
import { TrendText } from '~/market/data/quotes/TrendText';
import { Card } from '~/ui/cards/Card';
import { Icon } from '~/ui/icons/Icon';
import { AvatarImage } from '~/ui/pictures/AvatarImage';
import './FundCard.css';
import { fundReturnTrend, RETURN_PERIODS } from './fundReturns';
import { FundSparkline } from './FundSparkline';

/**
 * The query stands behind the hash, so it belongs to the site's own route. Only the value is
 * encoded; path and name must be fit for an address as they are.
 */
const openFundSite = (path: string, name: string, value: string) =>
  openUrlInHost(`${fundSitePage}#${path}?${name}=${encodeURIComponent(value)}`, { type: 2 });

/**
 * A plain number gets a percent sign, "1.5" becoming "1.5%"; "12%" or "--" is no number to
 * JavaScript and stays as it is. An empty text would count as 0 and show a bare sign, so callers
 * check for data first.
 */
const Return = ({ value, period, trend }: { value: string; period: string; trend: Trend }) => (
  <span className="fund-card__return">
    <TrendText trend={trend}>{Number.isNaN(Number(value)) ? value : `${value}%`}</TrendText>
    <small>{period}</small>
  </span>
);

interface FundCardProps {
  fund: FundRelation;
  onOpen: (code: string) => void;
}

export function FundCard({ fund, onOpen }: FundCardProps) {
  // The place in the list gives a column its role: two figures, a tag, a report. A shorter list
  // leaves the later ones undefined, hence the optional reads below. The first figure is coloured
  // as a return; the second only if its name is among RETURN_PERIODS, since it may be some other
  // measure.
  const [first, second, tag, report] = fund.columns;
  const { code, articleCode } = fund;
  const readReport = () => openFundSite('/activity/article/detail', 'articlecode', articleCode);
  return (
    <Card className="fund-card">
      <button type="button" className="fund-card__main" disabled={!code} onClick={() => onOpen(code)}>
        <strong>{fund.name}</strong>
        {tag && (tag.name || tag.data) && (
          <span className="fund-card__intro">
            {tag.name && <em>{tag.name}</em>}
            {tag.data}
          </span>
        )}
        <span className="fund-card__metrics">
          <span className="fund-card__line">
            <FundSparkline values={fund.line} />
          </span>
          {first?.data && (
            <Return value={first.data} period={first.name} trend={fundReturnTrend(first.data)} />
          )}
          {second?.data && (
            <Return
              value={second.data}
              period={second.name}
              trend={RETURN_PERIODS.includes(second.name) ? fundReturnTrend(second.data) : 'flat'}
            />
          )}
        </span>
      </button>
      {report?.name && (
        <button type="button" className="fund-card__report" disabled={!articleCode} onClick={readReport}>
          <em>{report.name}</em>
          <span>{report.data}</span>
          {articleCode && <Icon name="next" size={16} />}
        </button>
      )}
    </Card>
  );
}

export function FundManagerRow({ manager }: { manager: FundRelation }) {
  const [result] = manager.columns;
  // The relation's code serves as the manager's id here, not as a fund code, so it must not go to
  // a handler that opens funds. The button is disabled without it.
  const open = () => openFundSite('/managerInfo', 'managerid', manager.code);
  return (
    <Card className="fund-card">
      <button type="button" className="fund-card__main fund-manager" disabled={!manager.code} onClick={open}>
        {manager.picture && (
          <AvatarImage className="fund-manager__picture" src={manager.picture} name={manager.name} />
        )}
        <span className="fund-manager__text">
          <strong>{manager.name}</strong>
          <span className="fund-card__intro">{manager.intro}</span>
          <span className="fund-card__intro">
            <em>代表基金</em>
            {manager.productName}
          </span>
        </span>
        {result?.data && (
          <Return value={result.data} period={result.name} trend={fundReturnTrend(result.data)} />
        )}
      </button>
    </Card>
  );
}
