import { LoadState } from '~/ui/load/LoadState';
import { PagesEnd } from '~/ui/load/PagesEnd';
import { Placeholder } from '~/ui/load/Placeholder';
import { ProgressLine } from '~/ui/load/ProgressLine';
import { PullToRefresh } from '~/ui/load/PullToRefresh';
import { useLoad } from '~/ui/load/useLoad';
import { usePages } from '~/ui/load/usePages';
import { say, Samples } from './Samples';

const retry = () => undefined;
const failed = { status: 'failed', retry } as const;
const PAGE = 12;
const END = 30;

/** Every second attempt comes through. */
function Retried() {
  const rates = useLoad('rates', (_signal, shown?: number) =>
    new Promise<void>((resolve) => setTimeout(resolve, 800)).then(() => {
      if (shown === undefined && (attempts += 1) % 2) throw new Error('offline');
      return 3.1;
    }),
  );
  return rates.data ? <p>{rates.data}%</p> : <LoadState of={rates} />;
}
let attempts = 0;

function Pages() {
  const rows = usePages<number, number>({
    key: 'rows',
    idOf: (row) => row,
    load: async (from = 0) => ({
      items: Array.from({ length: Math.min(PAGE, END - from) }, (_, position) => from + position + 1),
      next: from + PAGE < END ? from + PAGE : undefined,
    }),
  });
  return (
    <div style={{ height: 160, overflowY: 'auto' }}>
      <PullToRefresh of={rows}>
        {rows.data?.map((row) => (
          <p key={row}>{row}</p>
        ))}
        <PagesEnd of={rows} />
      </PullToRefresh>
    </div>
  );
}

export const LoadSamples = () => (
  <>
    <Samples of="LoadState: waiting, with the shape of what comes">
      <LoadState of={{ status: 'loading', retry }} />
      <LoadState of={{ status: 'loading', retry }} placeholder={<Placeholder kind="rows" count={2} />} />
    </Samples>
    <Samples of="LoadState: failed, nothing there">
      <LoadState of={failed} />
      <LoadState of={{ status: 'ready', retry }} empty={say('还没有通知', 'No notices yet')} />
    </Samples>
    <Samples of="LoadState isLine: waiting, failed, nothing there">
      <LoadState of={{ status: 'loading', retry }} isLine />
      <LoadState of={failed} isLine />
      <LoadState of={{ status: 'ready', retry }} isLine empty={say('没有更多了', 'No more')} />
    </Samples>
    <Samples of="Placeholder: lines, rows, cards">
      <Placeholder kind="lines" />
      <Placeholder kind="rows" count={2} />
      <Placeholder kind="cards" count={1} />
    </Samples>
    <Samples of="ProgressLine">
      <ProgressLine label={say('已完成', 'Done')} value={2} most={5} />
    </Samples>
    <Samples of="useLoad: fails, then comes">
      <Retried />
    </Samples>
    <Samples of="usePages with PagesEnd">
      <Pages />
    </Samples>
  </>
);
