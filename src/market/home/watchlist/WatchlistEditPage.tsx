import { type PointerEvent, useEffect, useMemo, useState } from 'react';
import { useSearchParams } from 'react-router';
import { closeIndependentPage } from '~/app/host/navigation/pageNavigation';
import { useStepBack } from '~/app/host/navigation/useStepBack';
import { setPageTitle } from '~/app/host/page/setPageTitle';
import { getSectorElements } from '~/market/data/api/customSectors';
import { normalizeWatchlistItems, type WatchlistElement } from '~/market/data/api/normalizeWatchlistItems';
import { todayYmd } from '~/market/data/api/portfolioRequests';
import { mergeLiveQuotes } from '~/market/data/quotes/mergeLiveQuotes';
import { useLiveQuotes } from '~/market/data/quotes/useLiveQuotes';
import { confirm } from '~/ui/confirm';
import { Button } from '~/ui/controls/Button';
import { RouteAppHeader } from '~/ui/header/RouteAppHeader';
import { useRouteAppHeader } from '~/ui/header/useRouteAppHeader';
import { Icon } from '~/ui/icons/Icon';
import { useLoad } from '~/ui/load/useLoad';
import { showToast } from '~/ui/showToast';
import { useRowDrag } from '~/ui/touch/useRowDrag';
import { useBusyAction } from '~/ui/useBusyAction';
import { changeWatchlist, orderWatchlist } from '~/market/data/api/changeWatchlist';
import { pressableWhen } from '~/ui/controls/pressableWhen';
import { useRowAction } from './useRowAction';
import './WatchlistEditPage.css';
import { CheckButton, WatchlistEditRow } from './WatchlistEditRow';

const TITLE = '我的自选';

async function loadList(sectorId: string) {
  if (!sectorId) throw new Error('No watchlist to edit');
  return normalizeWatchlistItems(await getSectorElements({ sectorId, date: todayYmd() }));
}

const codeOf = ({ code }: WatchlistElement) => code;
const codesOf = (items: readonly WatchlistElement[]) => items.map(codeOf);

/** Takes securities out of a watchlist and gives it another order; nothing is written before "完成". */
export function WatchlistEditPage() {
  const stepBack = useStepBack();
  const [query] = useSearchParams();
  const sectorId = query.get('sectorId') ?? '';
  const leave = () => {
    if (query.get('native') !== '1' || !closeIndependentPage()) stepBack();
  };
  // Another account's list isn't this one.
  const { busyId, run } = useBusyAction(leave);
  const isSaving = busyId !== null;
  const back = isSaving ? () => undefined : leave;
  useRouteAppHeader({ title: TITLE, onBack: back });
  const loaded = useLoad(`watchlist ${sectorId}`, () => loadList(sectorId), { isOnce: true });
  useEffect(() => setPageTitle(TITLE), []);

  return (
    <div className="watchlist-edit">
      {loaded.status === 'ready' ? (
        <Editor
          sectorId={sectorId}
          list={loaded.data}
          isSaving={isSaving}
          onBack={back}
          onSave={(write) =>
            void run('save', write, {
              onSuccess: leave,
              onError: (error) =>
                void showToast(error instanceof Error ? error.message : '保存失败，请重试', { icon: 'fail' }),
            })
          }
        />
      ) : (
        <>
          <Header isSaving={false} onBack={back} />
          <p className="watchlist-edit__state" role="status">
            {loaded.status === 'loading' ? '正在加载...' : '加载失败，请返回重试'}
          </p>
        </>
      )}
    </div>
  );
}

interface HeaderProps {
  isSaving: boolean;
  onBack: () => void;
  /** Without it there is nothing to save. */
  onDone?: () => void;
}

const Header = ({ isSaving, onBack, onDone }: HeaderProps) => (
  <RouteAppHeader
    title={TITLE}
    leftActionIcon={<Icon name="back" />}
    leftActionLabel="返回"
    onLeftAction={onBack}
    rightAction={
      <button
        type="button"
        className="watchlist-edit__done"
        {...pressableWhen(!!onDone && !isSaving, onDone)}
      >
        {isSaving ? '保存中' : '完成'}
      </button>
    }
  />
);

interface EditorProps {
  sectorId: string;
  list: readonly WatchlistElement[];
  isSaving: boolean;
  onBack: () => void;
  onSave: (write: () => Promise<void>) => void;
}

function Editor({ sectorId, list, isSaving, onBack, onSave }: EditorProps) {
  const [items, setItems] = useState(list);
  const [selected, setSelected] = useState<ReadonlySet<string>>(new Set());
  const [removed, setRemoved] = useState<readonly string[]>([]);
  /** As the service knows it. */
  const [savedOrder, setSavedOrder] = useState<readonly string[]>(codesOf(list));
  const { dragged, copyRef, listProps, start } = useRowDrag({
    rows: items,
    nameOf: codeOf,
    onMove: setItems,
  });

  // In an order of their own: another order of the rows is no other subscription.
  const { rows: quotes } = useLiveQuotes(useMemo(() => codesOf(items).sort(), [items]));
  const rows = mergeLiveQuotes(items, quotes);
  const isAllSelected = items.length > 0 && items.every(({ code }) => selected.has(code));

  const toggle = useRowAction((code: string) => {
    const next = new Set(selected);
    if (!next.delete(code)) next.add(code);
    setSelected(next);
  });
  const toggleAll = () => setSelected(new Set(isAllSelected ? [] : codesOf(items)));
  const moveToTop = useRowAction((code: string) => {
    const isMoved = (item: WatchlistElement) => item.code === code;
    setItems([...items.filter(isMoved), ...items.filter((item) => !isMoved(item))]);
  });
  const startDrag = useRowAction((code: string, event: PointerEvent) => {
    if (!isSaving) start(code, event);
  });
  const remove = async () => {
    const codes = codesOf(items).filter((code) => selected.has(code));
    const content = `确定删除选中的 ${codes.length} 只自选吗？`;
    if (!(await confirm({ content, confirmText: '删除', cancelText: '取消', isDangerous: true }))) return;
    setRemoved([...removed, ...codes]);
    setItems(items.filter(({ code }) => !selected.has(code)));
    setSelected(new Set());
  };
  const write = async () => {
    let known = savedOrder;
    if (removed.length) {
      await changeWatchlist({ sectorId, remove: removed }, '删除失败，请重试');
      known = savedOrder.filter((code) => !removed.includes(code));
      setSavedOrder(known);
      setRemoved([]);
    }
    const order = codesOf(items);
    if (order.length && order.join() !== known.join())
      await orderWatchlist(sectorId, order, '排序失败，请重试');
  };

  const rowOf = ({ code, name = '' }: { code: string; name?: string }) => (
    <WatchlistEditRow
      code={code}
      name={name}
      isSelected={selected.has(code)}
      isDragged={code === dragged?.name}
      onToggle={toggle}
      onTop={moveToTop}
      onDrag={startDrag}
    />
  );
  const draggedRow = rows.find(({ code }) => code === dragged?.name);
  return (
    <>
      <Header isSaving={isSaving} onBack={onBack} onDone={() => onSave(write)} />
      <div className="watchlist-edit__captions" aria-hidden>
        <span>名称</span>
        <span>置顶</span>
        <span>拖动排序</span>
      </div>
      {rows.length > 0 ? (
        <ul className="watchlist-edit__list" {...listProps}>
          {rows.map((row) => (
            <li key={row.code} data-row={row.code}>
              {rowOf(row)}
            </li>
          ))}
        </ul>
      ) : (
        <p className="watchlist-edit__state" role="status">
          暂无自选
        </p>
      )}
      {dragged && draggedRow && (
        <div ref={copyRef} className="watchlist-edit__copy" style={dragged.rect} aria-hidden inert>
          {rowOf(draggedRow)}
        </div>
      )}
      <footer className="watchlist-edit__footer">
        <CheckButton label="全选" isChecked={isAllSelected} onClick={toggleAll} />
        <span className="watchlist-edit__all" onClick={toggleAll}>
          全选
        </span>
        <Button kind="dangerous" disabled={!selected.size || isSaving} onClick={() => void remove()}>
          删除
        </Button>
      </footer>
    </>
  );
}
