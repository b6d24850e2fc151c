import { useEffect, useState } from 'react';
import type { ChatPlace } from '../page/useChatPlace';

/** Links of several ages write the name differently; the id itself keeps its letter case. */
const shareIdOf = (query: URLSearchParams) =>
  [...query].find(([name]) => name.toLowerCase() === 'shareid')?.[1] ?? '';

/** Opens what a link to shared rounds names. True while it is on its way. */
export function useSharedConversation({ query, changeQuery }: ChatPlace): boolean {
  const [shareId, setShareId] = useState('');
  const asked = shareIdOf(query);
  useEffect(() => {
    if (!asked) return;
    setShareId(asked);
    changeQuery((values) =>
      [...values.keys()]
        .filter((name) => name.toLowerCase() === 'shareid')
        .forEach((name) => values.delete(name)),
    );
  }, [asked, changeQuery]);

  useEffect(() => {
    if (!shareId) return undefined;
    let isOver = false;
    void import(/* webpackChunkName: "chat-opening" */ './openSharedConversation')
      .then(({ openSharedConversation }) => openSharedConversation(shareId, () => !isOver))
      .catch((error: unknown) => console.error('Shared conversation could not be opened', error))
      .finally(() => isOver || setShareId(''));
    return () => {
      isOver = true;
    };
  }, [shareId]);
  return !!(asked || shareId);
}
