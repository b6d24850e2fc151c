import { useEffect, useRef, useState } from 'react';
import { trackChatActionIfEnabled, trackEvent } from '~/app/host/tracking/trackingAdapter';
import {
  type ComposerTrigger,
  findTrigger,
  followText,
  withoutTrigger,
  type TriggerKind,
} from './findTriggers';

interface TriggersOptions {
  text: string;
  /** Pickers stand over the text, so that a sign must be told from a command; else they are sheets. */
  isInline: boolean;
  /** None may stand open now. */
  isPaused: boolean;
  mayOpen: (kind: TriggerKind) => boolean;
  onOpen: () => void;
}

function trackOpening(kind: TriggerKind, isInline: boolean): void {
  if (kind !== 'expert') trackChatActionIfEnabled(kind === 'skill' ? 'slash' : 'hash');
  else if (!isInline) trackEvent('expert.team.enter');
}

/** Opens a picker for a typed "/", "#" or "@". */
export function useTriggers({ text, isInline, isPaused, mayOpen, onOpen }: TriggersOptions) {
  const [open, setOpen] = useState<ComposerTrigger>();
  const memory = useRef(withoutTrigger(''));
  /** Closed by the user, or refused: it doesn't open again while one types on after it. */
  const dismissed = useRef<ComposerTrigger>(undefined);
  /** What an input method has under way. It is typed, too, but means nothing until it is done. */
  const composed = useRef<string>(undefined);

  const show = (trigger: ComposerTrigger | undefined) => {
    if (trigger && trigger.kind !== open?.kind) {
      trackOpening(trigger.kind, isInline);
      onOpen();
    }
    // Nearly every key finds none: setting that anew would draw the box once more.
    if (trigger || open) setOpen(trigger);
  };
  /** The text stands as it is: its signs are no commands. */
  const settle = (value: string) => {
    memory.current = withoutTrigger(value);
    dismissed.current = undefined;
    composed.current = undefined;
    setOpen(undefined);
  };

  // A fill, a send or a choice changed the text, not the user's typing.
  useEffect(() => {
    if (isPaused || (text !== memory.current.text && text !== composed.current)) settle(text);
  }, [text, isPaused]);

  return {
    open,
    settle,

    /** Call it for each text that was typed; over the text, also when the caret moves. */
    look(value: string, caret: number): void {
      if (isPaused) return;
      if (isInline) {
        memory.current = followText(memory.current, value, caret);
        const { trigger } = memory.current;
        show(trigger && mayOpen(trigger.kind) ? trigger : undefined);
        return;
      }
      memory.current = { text: value, isBlocked: false };
      const trigger = findTrigger(value, caret);
      const isDismissed =
        dismissed.current?.kind === trigger?.kind && dismissed.current?.start === trigger?.start;
      if (!isDismissed) dismissed.current = undefined;
      if (!trigger || isDismissed) return show(undefined);
      if (mayOpen(trigger.kind)) return show(trigger);
      dismissed.current = trigger;
      show(undefined);
    },

    /** The picker stays as it is; a choice takes away what was composed for it so far. */
    compose(value: string, caret: number): void {
      composed.current = value;
      setOpen((trigger) => trigger && { ...trigger, end: caret });
    },

    search: (query: string) => setOpen((trigger) => trigger && { ...trigger, query }),

    /** The user closes the picker and keeps the text. */
    dismiss(): void {
      settle(memory.current.text);
      dismissed.current = open;
    },
  };
}
