import { useEffect, useRef, useState } from 'react';
import { translate } from '~/i18n/translate';
import { showToast } from '~/ui/showToast';
import type { ChatPlace } from '../page/useChatPlace';
import type { ChatPerson } from '../partner/usePerson';

export interface OpeningPage {
  place: ChatPlace;
  partner: ChatPerson;
}

/**
 * Opens the conversation that the address names, once, however often the address changes otherwise. True while it is on
 * its way.
 */
export function useConversationOpening(place: ChatPlace, partner: ChatPerson): boolean {
  const { conversationId } = place;
  const { key, isAwaited, isReady } = partner;
  // Addresses that keep their values after the opening say where they came from: another way in opens it again.
  const asked = conversationId && `${key} ${conversationId} ${place.query.get('from') ?? ''}`;
  const next = isReady ? asked : '';
  /** What was opened last. Its values leave the address afterwards, and it must not open again for that. */
  const [opened, setOpened] = useState('');
  const latest = useRef<OpeningPage>({ place, partner });
  useEffect(() => {
    latest.current = { place, partner };
  });

  useEffect(() => {
    if (!asked && opened) setOpened('');
  }, [asked, opened]);

  const isNew = next !== '' && next !== opened;
  useEffect(() => {
    if (!isNew) return undefined;
    let isOver = false;
    // The parts that read conversations load with the first one.
    void import(/* webpackChunkName: "chat-opening" */ './openConversation')
      .then(({ openConversation }) =>
        openConversation(
          () => latest.current,
          () => isOver,
        ),
      )
      .catch((error: unknown) => {
        console.error('Conversation could not be opened', error);
        return showToast(translate('refreshFailed'), { icon: 'fail' }).then(() => true);
      })
      .then((isShown) => isShown && !isOver && setOpened(next));
    return () => {
      isOver = true;
    };
  }, [isNew, next]);

  return !!asked && asked !== opened && (isReady || isAwaited);
}
