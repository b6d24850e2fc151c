/*
 * Builds the fund pane: the index section first, then the modules in the order they were loaded.
 * The index section loads by itself and stays visible while the modules are awaited or have
 * failed. A module's type decides how its relations are drawn, and a press on a fund goes up to
 * the pane, which tries the native detail page before the web route.
 */
import { useCallback } from 'react';
import { useNavigate } from 'react-router';
import { tryOpenNativeStockDetail } from '~/app/host/navigation/tryOpenNativeStockDetail';
import { type FundModuleData, listFundModules } from '~/market/data/api/fundService';
import { Card } from '~/ui/cards/Card';
import { SectionHeader } from '~/ui/cards/SectionHeader';
import { LoadState } from '~/ui/load/LoadState';
import { useLoad } from '~/ui/load/useLoad';
import { FundCard, FundManagerRow } from './FundCard';
import { FundIndexSection } from './FundIndexSection';
import './FundMarketPane.css';
import { FundSelectionBlock } from './FundSelectionBlock';
import '../marketPanes.css';

/**
 * Types are compared as strings, so a module type must arrive as text, not as a number.
 */
const HIDDEN = '1006014';
const SELECTION = '1006005';
const MANAGERS = '1006017';

type OpenFund = (code: string, codes: string[]) => void;

function FundModule({ module, onOpen }: { module: FundModuleData; onOpen: OpenFund }) {
  const { type, title, intro, relations } = module;
  if (type === HIDDEN) return null;
  // Funds without a code can't be opened and are left out, so that the list handed on holds
  // nothing but codes that lead somewhere.
  const codes = relations.map(({ code }) => code).filter(Boolean);
  return (
    <section className="fund-module">
      <SectionHeader title={title} hint={intro} />
      {type === SELECTION && relations.length > 0 && (
        <Card>
          <FundSelectionBlock module={module} />
        </Card>
      )}
      {relations.map((relation, place) =>
        type === MANAGERS ? (
          <FundManagerRow key={place} manager={relation} />
        ) : (
          <FundCard key={place} fund={relation} onOpen={(code) => onOpen(code, codes)} />
        ),
      )}
    </section>
  );
}

/** What the fund house recommends; asked for anew whenever the pane shows. */
export function FundMarketPane({ active = true }: { active?: boolean }) {
  const navigate = useNavigate();
  const modules = useLoad(active && 'fund modules', listFundModules);
  const open = useCallback<OpenFund>(
    (code, codes) => {
      // The index is the pressed fund's place among its module's codes; with duplicates it is the
      // first. The web route is taken only when the native page did not open.
      if (!tryOpenNativeStockDetail({ code, codes, index: codes.indexOf(code) }))
        void navigate(`/assets/stock/${encodeURIComponent(code)}`);
    },
    [navigate],
  );
  return (
    <div className="market-pane fund-tab">
      <FundIndexSection active={active} />
      {modules.data?.length ? (
        modules.data.map((module) => (
          <FundModule key={module.type + module.title} module={module} onOpen={open} />
        ))
      ) : (
        <LoadState of={modules} waiting="加载中…" failed="基金模块加载失败，请稍后重试" isLine />
      )}
    </div>
  );
}
