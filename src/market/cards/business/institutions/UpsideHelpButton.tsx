/*
 * Shows an explanation on a click, keeps it for a second, fades it for 180 ms and then removes it.
 * Pressing on the words stops that course and holds them open; letting go starts the fade at once,
 * without another second.
 */
import { useEffect, useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import './UpsideHelpButton.css';

const STAYS_MS = 1000;
const FADES_MS = 180;

/** Says how the upside is worked out. The words go by themselves, but not from under a finger. */
export function UpsideHelpButton() {
  const { t } = useTranslation();
  const [state, setState] = useState<'closed' | 'open' | 'closing'>('closed');
  const timer = useRef<number>(undefined);
  // Stops a pending step when the button leaves the page.
  useEffect(() => () => window.clearTimeout(timer.current), []);

  // All steps share one timer, and starting one cancels the last. Otherwise a click during the
  // fade would be undone by the close still waiting.
  const after = (milliseconds: number, then: () => void) => {
    window.clearTimeout(timer.current);
    timer.current = window.setTimeout(then, milliseconds);
  };
  const fade = () => {
    setState('closing');
    after(FADES_MS, () => setState('closed'));
  };
  const open = () => {
    setState('open');
    after(STAYS_MS, fade);
  };
  const hold = () => {
    window.clearTimeout(timer.current);
    setState('open');
  };

  return (
    <span className="upside-help">
      <button type="button" aria-label="上涨空间说明" onClick={open}>
        ?
      </button>
      {state !== 'closed' && (
        <span
          className={`upside-help__words ${state === 'closing' ? 'is-closing' : ''}`}
          role="status"
          onPointerDown={hold}
          onPointerUp={fade}
          onPointerCancel={fade}
        >
          {t('assetsStockDetailUpsideHelp')}
        </span>
      )}
    </span>
  );
}
