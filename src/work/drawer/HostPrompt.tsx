import { useEffect, useEffectEvent } from 'react';
import { newId } from '~/app/base/records/dataHelpers';
import { recordOf, textOf } from '~/app/base/records/read';
import { translate } from '~/i18n/translate';
import { PROJECT_NAME_MAX_LENGTH } from '../data/scope/workInputRules';
import { postWorkDrawer } from './workDrawerHost';

interface HostPromptProps {
  type: 'rename' | 'delete';
  heading: string;
  /** The name as it is, or the question. */
  text: string;
  /** Undefined when the user would rather not. */
  onAnswer: (answer: string | undefined) => void;
}

/** Has the host ask: its drawer is too narrow for dialogs. */
export function HostPrompt({ type, heading, text, onAnswer }: HostPromptProps) {
  const answer = useEffectEvent(onAnswer);
  const post = useEffectEvent((requestId: string) => {
    const dialog = { requestId, heading, cancelText: translate('work.cancel') };
    if (type === 'rename') {
      const confirmText = translate('work.done');
      const maxLength = PROJECT_NAME_MAX_LENGTH;
      postWorkDrawer({ action: 'rename-dialog', title: text, maxLength, confirmText, ...dialog });
    } else {
      postWorkDrawer({
        action: 'delete-dialog',
        message: text,
        confirmText: translate('work.delete'),
        ...dialog,
      });
    }
  });
  useEffect(() => {
    const requestId = `work-${type}-${newId()}`;
    const name = `orvex:work-${type}-result`;
    const listen = ({ detail }: CustomEventInit<unknown>) => {
      const { requestId: answered, confirmed, title } = recordOf(detail);
      if (answered !== requestId) return;
      window.removeEventListener(name, listen);
      answer(confirmed === true ? textOf(title) : undefined);
    };
    window.addEventListener(name, listen);
    post(requestId);
    return () => window.removeEventListener(name, listen);
  }, [type]);
  return null;
}
