/*
 * Greets a newcomer with recommended works in variant A or with templates in variant B, and takes
 * over the page's send while it is mounted. A picked question only fills the input bar. The send
 * that follows looks its text up among the loaded works, opens a prepared answer where one can be
 * found, and otherwise hands the question to the page's own send. Refs carry the chosen type, the
 * works and the unmounted flag, so that callbacks and code after an await read current values.
 */
import { useEffect, useRef, useState } from 'react';
import { useNavigate } from 'react-router';
import { FLOW_TYPE_MAP } from '~/app/base/conversation/chatConstants';
import type { SessionMode } from '~/chat/engine/store/A2AState';
import { a2aActions } from '~/chat/engine/store/a2aSlice';
import { appStore } from '~/chat/engine/store/store';
import { extractInlineSkills } from '~/chat/tags/codec/extractInlineSkills';
import { useAppLanguage } from '~/i18n/useAppLanguage';
import type { GuideWork } from '~/tasks/onboarding/interleaveOnboardingWorks';
import { NewbieHome } from '~/tasks/onboarding/NewbieHome';
import { beginNewbieTask } from '~/tasks/onboarding/newbieTask';
import { type ChosenType, OnboardingModal } from '~/tasks/onboarding/OnboardingModal';
import { setPendingCase } from '../opening/pendingCase';
import { ConversationSkeleton } from '../page/ConversationSkeleton';
import type { FillInput, SendQuestion } from '../sending/SendQuestion';
import { switchSessionMode } from '~/chat/session/startNewSession';
import { sharedCasePath } from '../shared/forkSharedCase';
import { findGuideCase } from './findGuideCase';
import { trackGuide } from '~/tasks/onboarding/trackGuide';

/** What the guide does with the page's input bar while it is shown. */
export interface GuideHandlers {
  send: SendQuestion;
  onValueChange: (text: string) => void;
}

interface GuideStartProps {
  variant: 'A' | 'B';
  /** Hands the input bar over to the guide; returns its undo. */
  connect: (handlers: GuideHandlers) => () => void;
  /** True once in the life of the page. */
  isFirstTime: () => boolean;
  sendQuestion: SendQuestion;
  fillInput: FillInput;
  onSkip: () => void;
}

/**
 * Keyed by the mode of a work. A mode without an entry, null included, leaves the session mode as
 * it is when the work is picked.
 */
const MODES = new Map<number | null, SessionMode>([
  [0, 'DEFAULT'],
  [2, 'REASON'],
  [12, 'AGENT'],
]);

/** As it stands in the message box, where skills are chips of their own. */
const plainText = (question: string) => extractInlineSkills(question).fillText.trim();

/** Where a question comes from, as the statistics want it. */
const typeDetail = (prefix: string, type?: { typeCode: string; typeName: string; index: number } | null) => ({
  [`${prefix}_id`]: type?.typeCode ?? '',
  [`${prefix}_name`]: type?.typeName ?? '',
  [`${prefix}_index`]: type?.index ?? 0,
});

/** Leads a newcomer to his first question, in the place of the start screen. */
export function GuideStart({
  variant,
  connect,
  isFirstTime,
  sendQuestion,
  fillInput,
  onSkip,
}: GuideStartProps) {
  const localeKey = useAppLanguage() === 'en-US' ? 'EN' : 'CHS';
  const navigate = useNavigate();
  const [text, setText] = useState('');
  // The text is kept beside the key so that the highlight goes as soon as the input bar holds
  // anything else.
  const [picked, setPicked] = useState({ key: '', text: '' });
  const [isOpening, setOpening] = useState(false);
  /** The one chosen kind of work. */
  const type = useRef<ChosenType | null>(null);
  const works = useRef<GuideWork[]>([]);
  // Read after an await: a guide that has been left must neither navigate nor send.
  const isGone = useRef(false);

  const findWork = (question: string) => {
    // Both sides are reduced to plain text, because the message box doesn't hold the inline skills
    // as written in the work. Several works may read alike: then the picked one wins, else the
    // first in the list.
    const matching = works.current.filter(
      ({ displayText }) => plainText(displayText) === plainText(question),
    );
    return matching.find(({ variantKey }) => variantKey === picked.key) ?? matching[0];
  };

  /** True when the question is answered already, and that answer is being opened. */
  const openCase = async ({ isRealtime, variableId, variantId }: GuideWork) => {
    // With variableId 0 and variantId 7 the id is 7. When neither is positive, the check below
    // refuses it and the question is sent as usual.
    const id = variableId > 0 ? variableId : variantId;
    if (isRealtime || !(id > 0)) return false;
    setOpening(true);
    // A failed lookup counts as no prepared answer, so the question still gets sent.
    const contextId = await findGuideCase(id, localeKey).catch(() => '');
    if (!contextId || isGone.current) {
      setOpening(false);
      return false;
    }
    // The task and the pending case are set before the route changes. isOpening stays true on this
    // path, so the skeleton remains until the guide is replaced.
    beginNewbieTask('pregenerated');
    setPendingCase(contextId);
    void navigate(sharedCasePath(contextId));
    return true;
  };

  // A blank question isn't tracked but still goes on to the page's send. The statistics prefer the
  // type of the matching work over the type chosen in the list.
  const send: SendQuestion = async (question, options) => {
    const work = findWork(question);
    if (question.trim()) {
      trackGuide('custom-send', variant, {
        question_text: question.trim(),
        input_length: question.trim().length,
        task_source: 'custom',
        ...typeDetail('selected_work_type', work ? { ...work, index: work.typeIndex } : type.current),
      });
    }
    if (!work) return sendQuestion(question, options);
    if (await openCase(work)) return true;
    // openCase also gives false when the guide was left while it waited; the question is then
    // dropped instead of being sent from a page the user is no longer on.
    return !isGone.current && sendQuestion(question, options);
  };

  const handlers: GuideHandlers = { send, onValueChange: setText };
  // Without a dependency list on purpose: after each render the page gets handlers that see the
  // latest pick and variant, and the undo of the previous ones runs first.
  useEffect(() => connect(handlers));

  useEffect(() => {
    // The cleanup below also runs when the variant changes, so without this reset the flag would
    // stay true in a guide that is still shown.
    isGone.current = false;
    // Asking uses up the answer, so a guide that is mounted again neither switches the mode nor
    // counts another page view.
    if (isFirstTime()) {
      switchSessionMode({ targetSessionMode: 'AGENT', targetChatMode: FLOW_TYPE_MAP.AGENT });
      trackGuide('page-view', variant);
    }
    return () => {
      isGone.current = true;
    };
  }, [isFirstTime, variant]);

  const pick = (work: GuideWork, position: number) => {
    const { displayText, variantKey, typeCode, typeName, typeIndex, workCode, mode } = work;
    type.current = { typeCode, typeName, index: typeIndex };
    const target = MODES.get(mode);
    // Read before the mode is switched: the switch is given these skills, and the check further
    // down judges by them too.
    const { selectedSkills } = appStore.getState().a2a;
    if (target) {
      switchSessionMode({ targetSessionMode: target, targetChatMode: String(mode), selectedSkills });
    }
    trackGuide('question.click', variant, {
      ...typeDetail('work_type', type.current),
      question_id: workCode,
      question_text: displayText,
      question_index: position,
      task_source: 'recommended',
    });
    const { fillText, skills } = extractInlineSkills(displayText);
    // An id that starts with "inline-" is taken as the mark of an earlier pick. A question without
    // skills clears such leftovers, but leaves a selection alone that holds none of them.
    const isFromPick = selectedSkills.some(({ skillId }) => skillId.startsWith('inline-'));
    if (skills.length || isFromPick) appStore.dispatch(a2aActions.setSelectedSkills(skills));
    setPicked({ key: variantKey, text: fillText });
    fillInput(fillText, { focus: false });
  };

  if (variant === 'B') {
    return (
      <NewbieHome
        localeKey={localeKey}
        onTemplateClick={(question) => fillInput(question, { focus: false })}
      />
    );
  }
  return (
    <>
      {isOpening && <ConversationSkeleton isClientRecord={false} />}
      {/* Its questions stay, in case that the answer can't be opened. */}
      <div hidden={isOpening}>
        <OnboardingModal
          inline
          multiSelectEnabled
          localeKey={localeKey}
          activeQuestionKey={picked.text === text ? picked.key : ''}
          onSkip={onSkip}
          onPickQuestion={pick}
          onPregeneratedWorksChange={(list) => {
            works.current = list;
          }}
          onSelectType={(chosen) => trackGuide('type.click', variant, typeDetail('work_type', chosen))}
          onSelectionChange={(types) => {
            // Only a single choice says where a typed question belongs. With none or several, the
            // statistics get an empty id and name and index 0.
            type.current = types.length === 1 ? types[0] : null;
          }}
        />
      </div>
    </>
  );
}
