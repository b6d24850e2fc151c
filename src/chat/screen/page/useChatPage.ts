import { type RefObject, useCallback, useRef } from 'react';
import { useSelector } from 'react-redux';
import type { QuestionInputBarHandle } from '~/chat/composer/bar/QuestionInputBarProps';
import type { ConversationState } from '~/chat/engine/store/ConversationStore';
import { useCopyButtonToggle } from '~/chat/render/text/useCopyButtonToggle';
import { useRouteAppHeader } from '~/ui/header/useRouteAppHeader';
import { useNewbieGuide } from '../guide/useNewbieGuide';
import { useIsRevealing } from '../reveal/useIsRevealing';
import { useConversationOpening } from '../opening/useConversationOpening';
import { useDeletedConversation } from '../opening/useDeletedConversation';
import { useEntries } from '../opening/useEntries';
import { useSharedConversation } from '../opening/useSharedConversation';
import type { FillInput } from '../sending/SendQuestion';
import { useSendQuestion } from '../sending/useSendQuestion';
import { type AnswerReadAloud, useAnswerReadAloud } from '../voice/useAnswerReadAloud';
import { useAlertUrl } from './useAlertUrl';
import { type ChatPlace, useChatPlace } from './useChatPlace';
import { useConversationEnd } from './useConversationEnd';
import { useHeaderSwitch } from '../header/useHeaderSwitch';
import { useHostFrame } from '../header/useHostFrame';
import { useListHeight } from './useListHeight';
import { usePageTracking } from './usePageTracking';
import { type ChatPerson, usePerson } from '../partner/usePerson';
import { type DrawerControl, useSessionDrawer } from '../header/useSessionDrawer';

export interface WorkAgent {
  /** The work screen shows the chat with one agent of a team: its conversation and its name. */
  workAgentContextId?: string;
  workAgentLabel?: string;
}

/** What the regions of the chat page share. */
export interface ChatPageState {
  place: ChatPlace;
  partner: ChatPerson;
  workAgentLabel: string;
  contextId: string;
  hasQuestions: boolean;
  isSharing: boolean;
  /** The page draws its title bar itself. */
  hasHeader: boolean;
  /** The start screen carries the banner that stands for it. */
  hasTopBanner: boolean;
  switchHeader: () => void;
  /** The conversation in the address is on its way. */
  isRestoring: boolean;
  isRevealing: boolean;
  /** Something is on its way without which the page can't be used. */
  isBusy: boolean;
  listRef: RefObject<HTMLDivElement | null>;
  inputRef: RefObject<QuestionInputBarHandle | null>;
  fillInput: FillInput;
  chatKey: string;
  guide: ReturnType<typeof useNewbieGuide>;
  readAloud: AnswerReadAloud;
  drawer: DrawerControl;
}

export function useChatPage({ workAgentContextId = '', workAgentLabel = '' }: WorkAgent): ChatPageState {
  const listRef = useRef<HTMLDivElement>(null);
  const inputRef = useRef<QuestionInputBarHandle>(null);
  const contextId = useSelector(({ a2a }: ConversationState) => a2a.contextId);
  const hasQuestions = useSelector(({ a2a }: ConversationState) => a2a.qaList.length > 0);
  const isSharing = useSelector(({ a2a }: ConversationState) => a2a.isShareFlag);

  useConversationEnd();
  const place = useChatPlace(workAgentContextId);
  const partner = usePerson(place);
  const { isNewHome, isClientRecord, isStandalone, isWorkAgent, boxName } = place;
  const { key: personKey, person, isReady } = partner;
  const isOpening = useConversationOpening(place, partner);
  const isRestoring = useSharedConversation(place) || isOpening;
  const isBusy = isRestoring || partner.isAwaited;

  const fillInput = useCallback<FillInput>((...text) => inputRef.current?.externalInput(...text), []);
  const fillShown = isRestoring ? undefined : fillInput;
  const chatKey = useEntries(place, partner, fillShown);
  useDeletedConversation(place.changeQuery);

  const isRevealing = useIsRevealing();
  const readAloud = useAnswerReadAloud();
  const { prepare: prepareSound } = readAloud;
  const sendQuestion = useSendQuestion({ isNewHome, boxName, personKey, person, isReady, prepareSound });
  const guide = useNewbieGuide({ isNewHome, isBusy, isRevealing, sendQuestion, fillInput });

  const { showRouteAppHeader } = useRouteAppHeader({ title: '', enabled: false });
  const showsPart = isNewHome || isRestoring || (hasQuestions && !partner.isAwaited);
  const hasOwnBar = isStandalone || isClientRecord || (showRouteAppHeader && showsPart);
  const drawer = useSessionDrawer();
  useHostFrame({ label: workAgentLabel, hasMenu: isNewHome, openMenu: drawer.openFromHost, fillInput });
  useListHeight(listRef);
  useCopyButtonToggle();
  useAlertUrl();
  usePageTracking({
    isCounted: isNewHome && !isClientRecord && !isWorkAgent && isReady && !isRestoring,
    hasPerson: !!person,
    contextId: hasQuestions ? contextId : '',
  });

  return {
    place,
    partner,
    workAgentLabel,
    contextId,
    hasQuestions,
    isSharing,
    hasHeader: hasOwnBar && !isWorkAgent,
    hasTopBanner: !showRouteAppHeader && !isStandalone,
    switchHeader: useHeaderSwitch(),
    isRestoring,
    isRevealing,
    isBusy,
    listRef,
    inputRef,
    fillInput,
    chatKey,
    guide,
    readAloud,
    drawer,
  };
}
