/*
 * Chooses what the middle of the bind dialog shows. A wait comes before everything else; after it
 * bindPanel either describes a panel with a sign, texts and perhaps a button, or gives nothing,
 * and then the code is shown. The steps stand above both, except at idle.
 */
import { useTranslation } from 'react-i18next';
import { Spinner } from '~/ui/Spinner';
import { StatusPanel } from '~/ui/StatusPanel';
import { bindPanel } from './bindPanel';
import { BindQrPanel } from './BindQrPanel';
import { BindSteps } from './BindSteps';
import type { BindView } from './BindView';
import './BindViewPanel.css';
import type { BindCodeSave } from './useBindCodeSave';

interface BindViewPanelProps {
  view: BindView;
  saving: BindCodeSave;
  onStart: () => void;
  onRegenerate: () => void;
}

/** How a binding stands, with the one thing that the reader can do about it. */
export function BindViewPanel({ view, saving, onStart, onRegenerate }: BindViewPanelProps) {
  const { t } = useTranslation();
  // A view may leave out its step and link; it then counts as idle with an empty link.
  const { step = 'idle', bindUrl = '' } = view;
  // Returns before bindPanel is asked, so no button for starting can be pressed during the wait.
  if (view.isLoading) {
    return (
      <div className="wx-bind-wait">
        <Spinner />
      </div>
    );
  }
  // Having no panel is an answer too: it means that the code is to be drawn. A panel without
  // labelKey is shown without a button.
  const panel = bindPanel(view);
  return (
    <>
      {step !== 'idle' && <BindSteps step={step} failedStep={view.failedStep} />}
      {!panel && <BindQrPanel step={step} link={bindUrl} saving={saving} onRegenerate={onRegenerate} />}
      {panel && (
        <StatusPanel
          picture={
            <span className={`wx-bind-sign is-${panel.tone ?? 'plain'}`} aria-hidden>
              {panel.sign}
            </span>
          }
          title={panel.titleKey && t(panel.titleKey)}
          text={
            panel.textKey && (
              <>
                {t(panel.textKey)}
                {panel.furtherTextKey && <span className="wx-bind-further">{t(panel.furtherTextKey)}</span>}
              </>
            )
          }
          actions={
            panel.labelKey
              ? [{ label: t(panel.labelKey), onClick: onStart, primary: true, isDisabled: panel.isBarred }]
              : []
          }
          role={step === 'failed' ? 'alert' : 'status'}
        />
      )}
    </>
  );
}
