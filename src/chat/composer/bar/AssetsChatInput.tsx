import { useEffect } from 'react';
import { useSelector } from 'react-redux';
import { watchAccount } from '~/app/net/accountScope';
import { useAccountScope } from '~/app/net/useAccountScope';
import { a2aActions } from '~/chat/engine/store/a2aSlice';
import type { ConversationState } from '~/chat/engine/store/ConversationStore';
import { appStore } from '~/chat/engine/store/store';
import { QuestionInputBar } from './QuestionInputBar';
import type { QuestionInputBarProps } from './QuestionInputBarProps';

interface AssetsChatInputProps extends Pick<
  QuestionInputBarProps,
  'ref' | 'onValueChange' | 'onHeaderAction' | 'keptAs' | 'globalLoading'
> {
  expertLabel: string;
  expertIcon?: string;
  inputPlaceholder?: string;
  onSend: QuestionInputBarProps['getSearchData'];
}

let unwatch: (() => void) | undefined;

/** What is chosen for the next question waits in the store, also while no box shows it. */
function forgetChoicesWithUser(): void {
  unwatch ??= watchAccount((change) => {
    if (change !== 'user') return;
    appStore.dispatch(a2aActions.setSelectedSkills([]));
    appStore.dispatch(a2aActions.setSelectedSecurities([]));
    appStore.dispatch(a2aActions.clearChatDoc());
  });
}

/** The input bar of a market or meeting screen, where one expert answers. */
export function AssetsChatInput({
  expertLabel,
  expertIcon,
  inputPlaceholder,
  onSend,
  ...bar
}: AssetsChatInputProps) {
  const chatDoc = useSelector(({ a2a }: ConversationState) => a2a.chatDoc);
  const { scope } = useAccountScope();
  useEffect(forgetChoicesWithUser, []);
  return (
    <QuestionInputBar
      key={scope.epoch}
      {...bar}
      chatDoc={chatDoc}
      fileParseLoading={chatDoc.loading}
      getSearchData={onSend}
      fixedExpertLabel={expertLabel}
      fixedExpertIcon={expertIcon}
      placeholderOverride={inputPlaceholder}
      inlineSuggestions
      showFileBoxButton
    />
  );
}
