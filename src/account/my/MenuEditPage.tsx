/*
 * Lets the user sort the features of the phone's menu by dragging or with the arrow keys, and
 * restore the usual order. Two lists are held: the order on screen, which changes during a drag,
 * and the one the phone last accepted, to fall back on. Both lack the fixed first entry, which is
 * put back in front whenever an order is written. Orders are read again once the bridge to the
 * phone is ready.
 */
import { type KeyboardEvent, useEffect, useEffectEvent, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { Button } from '~/ui/controls/Button';
import { showToast } from '~/ui/showToast';
import { moveRow, useRowDrag } from '~/ui/touch/useRowDrag';
import { AccountPage } from '../AccountPage';
import {
  DEFAULT_MENU_ORDER,
  getMenuItem,
  isMenuBridgeAvailable,
  onMenuBridgeReady,
  readMenuOrder,
  writeMenuOrder,
} from './menuRegistry';
import './MenuEditPage.css';

/** The first entry, the assistant, stands fast and isn't shown; of the others so many are tabs. */
const TABS = 3;
/**
 * Every order from the registry passes through here before it is shown, so places on screen count
 * from the second entry.
 */
const movable = (order: readonly string[]) => order.slice(1);
const itself = (id: string) => id;

/** Which features the phone's menu shows first. */
export function MenuEditPage() {
  const { t } = useTranslation();
  /** As the phone has confirmed it last. */
  const [kept, setKept] = useState<readonly string[]>(() => movable(readMenuOrder()));
  const [order, setOrder] = useState(kept);
  const { dragged, copyRef, listProps, start, glideTo } = useRowDrag({
    rows: order,
    nameOf: itself,
    onMove: setOrder,
    // The message appears only when save returns false; by then the rows are already on their way
    // back.
    onDrop: (next) => save(next) || refuse(),
  });

  /** What the phone refuses goes back to where it was. */
  function save(next: readonly string[]): boolean {
    // The phone gets the whole order, so the fixed entry has to lead it again.
    const isKept = writeMenuOrder([DEFAULT_MENU_ORDER[0], ...next]);
    if (isKept) setKept(next);
    else glideTo(kept);
    return isKept;
  }
  const refuse = () => void showToast(t('MyPageSaveOrderFailed'), { icon: 'fail' });

  // An effect event, so the effect below can subscribe once and needs no dependencies.
  const readAgain = useEffectEvent(() => {
    const read = movable(readMenuOrder());
    setKept(read);
    setOrder(read);
  });
  // The order read at first rendering may be from before the bridge was there. The returned
  // function ends the subscription.
  useEffect(() => onMenuBridgeReady(() => readAgain()), []);

  const moveByKey = (id: string, event: KeyboardEvent) => {
    // Other keys give undefined and keep their usual effect, such as Tab moving the focus.
    const step = { ArrowUp: -1, ArrowDown: 1 }[event.key];
    if (!step) return;
    // Comes before the check of the range, so that the page doesn't scroll at either end of the
    // list.
    event.preventDefault();
    // With three rows, ArrowDown on the second goes from 1 to 2; on the third it gives 3, and
    // nothing moves.
    const target = order.indexOf(id) + step;
    if (target < 0 || target >= order.length) return;
    const next = moveRow(order, itself, id, target);
    glideTo(next);
    save(next);
  };
  const restore = () => {
    const usual = movable(DEFAULT_MENU_ORDER);
    // Written before anything moves, so a refusal leaves rows and kept order as they are.
    if (!writeMenuOrder(DEFAULT_MENU_ORDER)) return refuse();
    setKept(usual);
    glideTo(usual);
  };

  // Serves the row and the copy that follows the finger, so both look the same.
  const contentOf = (id: string) => {
    const name = getMenuItem(id)?.title;
    return (
      <>
        <button
          type="button"
          className="menu-edit__handle"
          aria-label={t('MyPageDragToSortAria', { name })}
          onKeyDown={(event) => moveByKey(id, event)}
        >
          ⠿
        </button>
        <span className="menu-edit__words">
          <b>{name}</b>
          <span>{t(`MenuEditDescription_${id}`)}</span>
        </span>
      </>
    );
  };
  return (
    <AccountPage title={t('MenuEditTitle')} name="menu-edit">
      <ul className="menu-edit" {...listProps}>
        {order.map((id, place) => [
          place === 0 && <Heading key="tabs" text={t('MenuEditBottomMenu')} />,
          place === TABS && <Heading key="others" text={t('MenuEditOtherFeatures')} />,
          <li
            key={id}
            data-row={id}
            className={`menu-edit__row${dragged?.name === id ? ' is-dragged' : ''}`}
            onPointerDown={(event) => isMenuBridgeAvailable() && start(id, event)}
          >
            {contentOf(id)}
          </li>,
        ])}
      </ul>
      {dragged && (
        <div ref={copyRef} className="menu-edit__row menu-edit__copy" style={dragged.rect} aria-hidden inert>
          {contentOf(dragged.name)}
        </div>
      )}
      <Button className="menu-edit__restore" onClick={restore}>
        {t('MenuEditRestore')}
      </Button>
    </AccountPage>
  );
}

/**
 * A list item among the rows, but without data-row or a pointer handler, so no drag starts from
 * it.
 */
const Heading = ({ text }: { text: string }) => (
  <li className="menu-edit__heading">
    <h2>{text}</h2>
  </li>
);
