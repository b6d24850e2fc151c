/*
 * Runs the binding in a sheet: useBindFlow holds its progress, ownView turns that into what
 * BindViewPanel draws, and the panel's buttons send events back through tell. A hidden preview,
 * opened by taps on the heading, can put a prepared view in place of the real one. The flow itself
 * goes on underneath, since a preview only changes what is drawn.
 */
import { type MouseEvent, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { Button } from '~/ui/controls/Button';
import { SheetBody } from '~/ui/sheet/SheetBody';
import { SheetHeading } from '~/ui/sheet/SheetHeading';
import { isBound, isDisconnected } from './binding/bindFlow';
import type { BindView } from './binding/BindView';
import { BindViewPanel } from './binding/BindViewPanel';
import { ModalWrapper } from './binding/ModalWrapper';
import { PREVIEW_STATES } from './binding/previewStates';
import { useBindCodeSave } from './binding/useBindCodeSave';
import { useBindFlow } from './binding/useBindFlow';
import './WxBindDialog.css';

/**
 * The button for previews shows during every second run of this many taps: hidden at 0 to 19,
 * shown at 20 to 39, hidden again at 40.
 */
const TAPS_FOR_TESTERS = 20;

/** Binds the reader's bot to his WeChat, step by step. */
export function WxBindDialog({ visible, onClose }: { visible: boolean; onClose: () => void }) {
  const { t } = useTranslation();
  const { flow, tell } = useBindFlow(visible);
  // Takes the link of the real flow, even while a preview shows another.
  const saving = useBindCodeSave(flow.bindUrl);
  const [titleTaps, setTitleTaps] = useState(0);
  const [previewPosition, setPreviewPosition] = useState(0);

  // Once boundConfirmed is set it outweighs the bot as last read: neither the wait for a new
  // reading nor an old disconnected state shows.
  const ownView: BindView = {
    step: flow.step,
    failedStep: flow.failedStep,
    bindUrl: flow.bindUrl,
    // The bot may hear later than its session that it is connected again.
    isDisconnected: isDisconnected(flow.bot) && !flow.boundConfirmed,
    isBound: flow.boundConfirmed,
    isLoading: flow.isReading && !flow.boundConfirmed,
    canRebind: isBound(flow.bot),
    showStartBinding: true,
  };
  const preview = PREVIEW_STATES[previewPosition];
  // A prepared view without canStart disables the whole fieldset, so its buttons can't set off
  // real requests.
  const isOnlyShown = !!preview.view && !preview.canStart;
  const view = preview.view ?? ownView;

  // Taps on the closing button bubble up to here as well and are left out of the count.
  const countTap = ({ target }: MouseEvent) => {
    if (!(target as Element).closest('button')) setTitleTaps((count) => count + 1);
  };
  // Returns to the first preview entry before the event is sent, so that a start from a later
  // preview doesn't leave that one in view.
  const start = () => {
    setPreviewPosition(0);
    tell({ type: 'started' });
  };
  return (
    <ModalWrapper title={t('wx-bot.title')} visible={visible} onCancel={onClose}>
      <div onClick={countTap}>
        <SheetHeading title={t('wx-bot.title')} closeLabel="close" onClose={onClose} />
      </div>
      <SheetBody description={t('wx-bot.description')}>
        {titleTaps % (2 * TAPS_FOR_TESTERS) >= TAPS_FOR_TESTERS && (
          <Button isSmall onClick={() => setPreviewPosition((previewPosition + 1) % PREVIEW_STATES.length)}>
            调试状态：{preview.label}
          </Button>
        )}
        <fieldset
          className="wx-bind"
          disabled={isOnlyShown}
          title={isOnlyShown ? '调试状态下已禁用真实操作' : undefined}
        >
          <BindViewPanel
            view={view}
            saving={saving}
            onStart={start}
            onRegenerate={() => tell({ type: 'regenerated' })}
          />
        </fieldset>
      </SheetBody>
    </ModalWrapper>
  );
}
