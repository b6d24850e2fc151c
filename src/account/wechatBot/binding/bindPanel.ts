import { BIND_STEPS, bindStepIndex } from './bindStepIndex';
import type { BindView } from './BindView';

interface BindPanel {
  sign: string;
  tone?: 'warning' | 'danger' | 'success' | 'busy';
  /** Empty for a step that only the service knows. */
  titleKey: string;
  textKey: string;
  furtherTextKey?: string;
  /** Of the button that begins a binding. */
  labelKey?: string;
  isBarred?: boolean;
}

function idlePanel({ isDisconnected, isBound, canRebind, showStartBinding }: BindView): BindPanel {
  if (isDisconnected) {
    return {
      sign: '!',
      tone: 'warning',
      titleKey: 'wx-bot.disconnectedTitle',
      textKey: 'wx-bot.disconnectedDescription',
      labelKey: 'wx-bot.reconnect',
    };
  }
  if (isBound) {
    return { sign: '✓', tone: 'success', titleKey: 'wx-bot.status.bound', textKey: 'wx-bot.ok.des' };
  }
  if (canRebind) {
    return {
      sign: '↻',
      titleKey: 'wx-bot.dialog.rebindTitle',
      textKey: 'wx-bot.dialog.rebindDesc',
      labelKey: 'wx-bot.dialog.startRebind',
    };
  }
  if (showStartBinding) {
    return {
      sign: 'WX',
      // What it's for stands at the top of the dialog.
      titleKey: 'wx-bot.title',
      textKey: '',
      labelKey: 'wx-bot.startBinding',
    };
  }
  return {
    sign: '!',
    tone: 'warning',
    titleKey: 'wx-bot.limitReached',
    textKey: 'wx-bot.limitReachedDesc',
    labelKey: 'wx-bot.limitReached',
    isBarred: true,
  };
}

/** The words for how a binding stands; none while there is a code to scan. */
export function bindPanel(view: BindView): BindPanel | undefined {
  const { step = 'idle', failedStep } = view;
  if (step === 'idle') return idlePanel(view);
  if (step === 'failed') {
    return {
      sign: '!',
      tone: 'danger',
      titleKey: 'wx-bot.dialog.errorTitle',
      textKey: `wx-bot.dialog.failed.${failedStep}`,
      furtherTextKey: 'wx-bot.dialog.errorDesc',
      labelKey: 'wx-bot.dialog.retry',
    };
  }
  const index = bindStepIndex(step);
  if (index < 0) return { sign: '...', tone: 'busy', titleKey: '', textKey: '' };
  // Until the code is there, it is being made.
  const position = Math.min(index, 2);
  if (index > 2 && view.bindUrl) return undefined;
  return {
    sign: String(position + 1),
    tone: 'busy',
    titleKey: `wx-bot.dialog.step.${BIND_STEPS[position]}.title`,
    textKey: `wx-bot.dialog.step.${BIND_STEPS[position]}.desc`,
  };
}
