/*
 * Draws the overlay for a hold of the voice button and keeps the host's mask in step with it.
 * While recording it shows moving bars and the targets for the thumb; while recognising, a spinner
 * and a button to cancel. It goes into the document's body by a portal. The state comes from
 * outside, and the zones here only show what is selected: the touches are handled elsewhere, which
 * finds the zones by their class names.
 */
import { useEffect } from 'react';
import { createPortal } from 'react-dom';
import { useTranslation } from 'react-i18next';
import { showMask } from '~/app/host/hostBridge';
import { LineIcon } from '~/ui/icons/LineIcon';
import type { VoiceState, VoiceZone } from './createVoiceHold';
import './VoiceToTextPopover.css';

const BARS = Array.from({ length: 20 }, (_, index) => index);

/** The host covers its own bars, too, and makes the zone felt where it can. */
function maskOf(zone: VoiceZone | undefined): string {
  // No zone gives 'voice'. Over the cancel zone it is 'voice:cancel' for a host that makes zones
  // felt itself, and 'voice:selected' for others, which don't learn which zone it is.
  if (!zone) return 'voice';
  return window.__orvexNativeVoiceZoneHaptics ? `voice:${zone}` : 'voice:selected';
}

interface ZoneProps {
  className: string;
  label: string;
  isSelected: boolean;
  drawing: string;
}

/**
 * Not a button: the finger that holds the voice button keeps its touch there, so this element gets
 * no tap from it. The item class names are what the lookup under the finger searches for, so they
 * have to change together with it.
 */
const Zone = ({ className, label, isSelected, drawing }: ZoneProps) => (
  <div className={`pop-voice2text-select-item ${className} ${isSelected ? 'is-selected' : ''}`}>
    <span className="pop-voice2text-select-item__sign">
      <LineIcon path={drawing} size={28} />
    </span>
    <span className="pop-voice2text-select-item__label">{label}</span>
  </div>
);

interface VoiceToTextPopoverProps {
  state: VoiceState;
  onCancelWhileLoading: () => void;
}

/** Covers the screen while the user speaks, and until the words are there. */
export function VoiceToTextPopover({ state, onCancelWhileLoading }: VoiceToTextPopoverProps) {
  const { t } = useTranslation();
  const isRecognising = state.status === 'recognising';
  // Only a recording has a zone. Once recognition begins it is undefined, and the mask goes back
  // to plain 'voice'.
  const zone = state.status === 'recording' ? state.zone : undefined;
  useEffect(() => showMask(maskOf(zone)), [zone]);
  // Apart from the effect above, so that the mask is taken away only at unmount and not at each
  // change of zone.
  useEffect(() => () => showMask('0'), []);

  return createPortal(
    <div className="pop-voice2text">
      <div className={`pop-voice2text-card ${zone === 'cancel' ? 'is-cancel' : ''}`} role="status">
        {isRecognising ? (
          <>
            <span className="pop-voice2text-spinner" />
            {t('Recognizing')}
          </>
        ) : (
          BARS.map((bar) => <i key={bar} className="pop-voice2text-bar" />)
        )}
      </div>
      {isRecognising ? (
        <button type="button" className="pop-voice2text-arc" onClick={onCancelWhileLoading}>
          {t('TapToCancelRecognition')}
        </button>
      ) : (
        <>
          <div className="pop-voice2text-select">
            <Zone
              className="pop-voice2text-select-item-cancel"
              label={t('ReleaseToCancel')}
              isSelected={zone === 'cancel'}
              drawing="M7 7l10 10M17 7 7 17"
            />
            <Zone
              className="pop-voice2text-select-item-keyboard"
              label={t('ConvertToText')}
              isSelected={zone === 'text'}
              drawing="M6 7h12M12 7v11"
            />
          </div>
          <div className={`pop-voice2text-arc ${zone ? '' : 'is-selected'}`}>{t('ReleaseToSend')}</div>
        </>
      )}
    </div>,
    document.body,
  );
}
