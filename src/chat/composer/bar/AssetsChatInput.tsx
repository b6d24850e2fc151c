import { useSelector } from 'react-redux';
import type { ConversationState } from '~/chat/engine/store/ConversationStore';
import { QuestionInputBar } from './QuestionInputBar';
import type { QuestionInputBarProps } from './QuestionInputBarProps';

interface AssetsChatInputProps extends Pick<
  QuestionInputBarProps,
  'ref' | 'onValueChange' | 'onHeaderAction' | 'globalLoading'
> {
  expertLabel: string;
  expertIcon?: string;
  inputPlaceholder?: string;
  onSend: QuestionInputBarProps['getSearchData'];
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
  return (
    <QuestionInputBar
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
