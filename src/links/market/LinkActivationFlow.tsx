/*
 * Shows a dialog of three steps over the page, the last of which takes a name and an organization
 * and activates. `LinkActivationFlow` decides whether the dialog exists at all, so a dialog shown
 * again starts at step 1. Within it `useActivation` holds the card, the outcome and the locks,
 * while the dialog itself holds only the step and the touch. Swipes, the "next" button and the
 * ways back run through `goTo` or `back`, which do nothing while `isLocked`.
 */
import { type TouchEvent, useEffect, useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useSearchParams } from 'react-router';
import { useStepBack } from '~/app/host/navigation/useStepBack';
import { Button } from '~/ui/controls/Button';
import { FormField } from '~/ui/controls/FormField';
import { IconButton } from '~/ui/controls/IconButton';
import { useHostLeftButton } from '~/ui/header/useRouteAppHeader';
import { ModalPage } from '~/ui/layer/ModalPage';
import { useModal } from '~/ui/layer/useModal';
import { useTapPause } from '~/ui/touch/useTapPause';
import { fitAboveKeyboard } from './fitAboveKeyboard';
import './LinkActivationFlow.css';
import cardPicture from './pictures/card.svg';
import servicePicture from './pictures/service.svg';
import sharePicture from './pictures/share.svg';
import { hasJustActivated, useActivation } from './useActivation';

/**
 * In the order of the steps: step 1 shows the entry at index 0.
 */
const PICTURES = [servicePicture, sharePicture, cardPicture];
/**
 * `as const` makes `Step` the union 1 | 2 | 3 instead of any number. The progress bar and `isLast`
 * name the 3 themselves and have to change along with this list.
 */
const STEPS = [1, 2, 3] as const;
type Step = (typeof STEPS)[number];

/**
 * Translation keys by the outcome that `useActivation` reports; as long as there is none, the form
 * shows no message.
 */
const OUTCOMES = {
  nameless: 'linkActivationProfileError',
  activated: 'linkActivationSuccess',
  failed: 'linkActivationSubmitError',
} as const;

const NAME_LENGTH = 30;
const ORG_LENGTH = 80;
/**
 * The least sideways way of a finger that turns a step.
 */
const SWIPE_PX = 56;

/** The keyboard leaves room for little more than the field. */
const showWhole = (message: HTMLElement | null) => message?.scrollIntoView({ block: 'nearest' });

interface ActivationDialogProps {
  onActivated: () => void;
}

/**
 * Apart from `LinkActivationFlow` so that its hooks run only while it shows: the modal, the back
 * button of the host and the keyboard listeners last just as long as the dialog.
 */
function ActivationDialog({ onActivated }: ActivationDialogProps) {
  const { t } = useTranslation();
  const leave = useStepBack();
  const { card, edit, activate, outcome, isBusy, isLocked } = useActivation(onActivated);
  const [step, setStep] = useState<Step>(1);
  const body = useRef<HTMLDivElement>(null);
  const nameField = useRef<HTMLInputElement>(null);
  // A ref and not state, as nothing that is drawn depends on where the finger came down.
  const touched = useRef({ clientX: 0, clientY: 0 });
  const steps = useTapPause();

  // Ignores numbers outside 1 to 3, so callers may pass `step + 1` or `step - 1` unchecked: a
  // swipe onward from step 3 asks for 4 and changes nothing. All steps share one scrolling body,
  // which therefore goes back to its top, and each change starts the pause that `confirm` waits
  // for.
  const goTo = (next: number) => {
    const found = STEPS.find((one) => one === next);
    if (isLocked || !found) return;
    setStep(found);
    steps.begin();
    if (body.current) body.current.scrollTop = 0;
  };
  // Goes one step back, and from the first one leaves the page. While locked it does neither, also
  // when the host calls it.
  const back = () => {
    if (step > 1) goTo(step - 1);
    else if (!isLocked) leave();
  };
  // A falsy answer from `activate`, as for a missing name, moves the focus to the name field. A
  // tap within the pause does not even reach `activate`.
  const confirm = () => {
    // This button stands where "next" did: its second tap would send a card that nobody has seen.
    if (steps.isOver() && !activate()) nameField.current?.focus();
  };
  useHostLeftButton(back, 'back');
  // `ref` is taken out of the rest because the effect below needs the same element that
  // `ModalPage` fills in.
  const { ref, ...modal } = useModal({ label: t('linkActivationTopTitle'), onClose: back });
  // The undo that `fitAboveKeyboard` returns serves as the cleanup: it removes the listeners and
  // gives the callback of the host back when the dialog goes.
  useEffect(
    () => (ref.current && body.current ? fitAboveKeyboard(ref.current, body.current) : undefined),
    [ref],
  );

  const beginSwipe = ({ changedTouches }: TouchEvent) => {
    const { clientX, clientY } = changedTouches[0];
    touched.current = { clientX, clientY };
  };
  // A finger that moves left makes `dx` negative and leads onward: from step 1, dx = -80 and dy =
  // 30 ask for 1 - (-1) = 2. Less than 56 pixels, or a move at least as far up or down as
  // sideways, changes nothing, so scrolling the body does not turn steps.
  const endSwipe = ({ changedTouches }: TouchEvent) => {
    const { clientX, clientY } = changedTouches[0];
    const [dx, dy] = [clientX - touched.current.clientX, clientY - touched.current.clientY];
    if (Math.abs(dx) >= SWIPE_PX && Math.abs(dx) > Math.abs(dy)) goTo(step - Math.sign(dx));
  };

  const isLast = step === 3;
  const confirmLabel = t(isBusy ? 'linkActivationSubmitting' : 'linkActivationConfirm');
  // All steps stay drawn side by side in a track that moves by a third of its width for each: 0,
  // then about -33.3 and -66.7 percent. Those out of view are inert, so the focus can't wander
  // into a field that nobody sees.
  return (
    <ModalPage ref={ref} {...modal} className="orvex-link-activation">
      <header className="orvex-link-activation__head">
        <IconButton
          icon="back"
          label={t(step === 1 ? 'Back' : 'linkActivationBack')}
          disabled={isLocked}
          onClick={back}
        />
        <h1>{t('linkActivationTopTitle')}</h1>
      </header>
      <div
        className="orvex-link-activation__progress"
        role="progressbar"
        aria-label={t('linkActivationProgress')}
        aria-valuemin={1}
        aria-valuemax={3}
        aria-valuenow={step}
      >
        {STEPS.map((one) => (
          <i key={one} className={one <= step ? 'is-reached' : undefined} />
        ))}
      </div>
      <div ref={body} className="orvex-link-activation__body" onTouchStart={beginSwipe} onTouchEnd={endSwipe}>
        <div
          className="orvex-link-activation__track"
          style={{ transform: `translateX(${((1 - step) * 100) / 3}%)` }}
        >
          {STEPS.map((one) => (
            <section key={one} aria-hidden={one !== step} inert={one !== step}>
              <img src={PICTURES[one - 1]} alt="" />
              <p className="orvex-link-activation__eyebrow">{t(`linkActivationStep${one}Eyebrow`)}</p>
              <h2>{t(`linkActivationStep${one}Title`)}</h2>
              <p>{t(`linkActivationStep${one}Copy`)}</p>
              {one === 3 && (
                <div className="orvex-link-activation__form">
                  <FormField label={`${t('linkActivationProfileNameLabel')} *`}>
                    <input
                      ref={nameField}
                      value={card.name}
                      maxLength={NAME_LENGTH}
                      placeholder={t('linkActivationProfileNamePlaceholder')}
                      aria-required
                      aria-invalid={outcome === 'nameless'}
                      onChange={({ target }) => edit({ name: target.value })}
                    />
                  </FormField>
                  <FormField label={t('linkActivationProfileOrgLabel')}>
                    <input
                      value={card.org}
                      maxLength={ORG_LENGTH}
                      placeholder={t('linkActivationProfileOrgPlaceholder')}
                      onChange={({ target }) => edit({ org: target.value })}
                    />
                  </FormField>
                  {outcome && (
                    <p ref={showWhole} role={outcome === 'activated' ? 'status' : 'alert'}>
                      {t(OUTCOMES[outcome])}
                    </p>
                  )}
                </div>
              )}
            </section>
          ))}
        </div>
      </div>
      <footer className="orvex-link-activation__foot">
        <Button disabled={isLocked} onClick={leave}>
          {t('linkActivationNotNow')}
        </Button>
        <Button kind="filled" disabled={isLocked} onClick={isLast ? confirm : () => goTo(step + 1)}>
          {isLast ? confirmLabel : t('linkActivationNext')}
        </Button>
      </footer>
    </ModalPage>
  );
}

interface LinkActivationFlowProps extends ActivationDialogProps {
  /**
   * Left out, it counts as true.
   */
  notActivated?: boolean;
}

/** Covers the market until its user has activated links: what they are good for, and the card that clients see. */
export function LinkActivationFlow({ notActivated = true, onActivated }: LinkActivationFlowProps) {
  // Shows the dialog even to somebody who has activated already. Whoever passes `onActivated` has
  // to take the parameter out of the address, or the dialog stays.
  const isAlwaysShown = useSearchParams()[0].get('activation') === 'always';
  // A truthy `hasJustActivated` hides the dialog even while `notActivated` is still true, but does
  // not outweigh the address.
  const isShown = isAlwaysShown || (notActivated && !hasJustActivated());
  return isShown && <ActivationDialog onActivated={onActivated} />;
}
