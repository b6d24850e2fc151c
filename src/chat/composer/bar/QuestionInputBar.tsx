import { useEffect, useEffectEvent, useImperativeHandle, useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useParams, useSearchParams } from 'react-router';
import { FLOW_TYPE_MAP } from '~/app/base/conversation/chatConstants';
import { getAccountScope, isKnownAccount, isPresentIdentity } from '~/app/net/accountScope';
import { keepTyped, readTyped, watchLateTyped } from '~/app/net/typedTexts';
import { parseAssetReferences, withAssetReferences } from '~/chat/engine/conversation/assetReferences';
import { loadAllTexts } from '~/i18n/loadTexts';
import { lazyComponent } from '~/ui/lazyComponent';
import { LazyPart } from '~/ui/load/LazyPart';
import { showToast } from '~/ui/showToast';
import type { FileOpeners } from '../attachments/useComposerFileChooser';
import { hasAttachment } from '../pickers/modes/hasAttachment';
import { expertKey } from '../pickers/ProjectScope';
import { ChatInputBox, type ChatInputBoxHandle } from './box/ChatInputBox';
import './QuestionInputBar.css';
import type { QuestionInputBarProps } from './QuestionInputBarProps';
import { type ActiveMode, useActiveMode } from './useActiveMode';
import { useDraftReferences } from './useDraftReferences';
import { useInputMode } from './useInputMode';

const ComposerModeControls = lazyComponent(() =>
  import(/* webpackChunkName: "composer" */ '../pickers/modes/ComposerModeControls').then(
    (m) => m.ComposerModeControls,
  ),
);
const QuestionCompany = lazyComponent(() =>
  import(/* webpackChunkName: "composer" */ './company/QuestionCompany').then((m) => m.QuestionCompany),
);

/** Pages open the chat with "?focus=1" to have the keyboard up; it comes once the page stands. */
const FOCUS_DELAY_MS = 200;

/** Something is shown that the next question takes along. */
function hasCompany({ chatDoc, projectScope }: QuestionInputBarProps, mode: ActiveMode): boolean {
  if (chatDoc && hasAttachment(chatDoc)) return true;
  if (mode.shownSkills.length > 0 || mode.securities.length > 0) return true;
  if (mode.expertLabel && !(mode.isLocked && mode.assistant)) return true;
  const { selectedExperts = [], primaryExpert, fixedExpert } = projectScope ?? {};
  const leads = primaryExpert && (!fixedExpert || expertKey(primaryExpert) !== expertKey(fixedExpert));
  return selectedExperts.length > 0 || !!leads;
}

/** Takes every question: typed or spoken, with its files, experts, skills, securities and references. */
export function QuestionInputBar(bar: QuestionInputBarProps) {
  const { ref, getSearchData, projectScope, globalLoading = false, fileParseLoading = false, keptAs } = bar;
  const { t } = useTranslation();
  const { isOrvex27 } = useParams();
  const [query, setQuery] = useSearchParams();
  const box = useRef<ChatInputBoxHandle>(null);
  const files = useRef<FileOpeners>(null);
  const toolbarScroll = useRef(0);
  const mode = useActiveMode(bar);
  const [input, switchMode] = useInputMode(mode.chatMode);
  const [kept] = useState(() => ({
    ...parseAssetReferences(keptAs && readTyped(keptAs)),
    owner: getAccountScope().identity,
  }));
  const { references, setReferences, clearSent } = useDraftReferences(kept.references);
  const [isPrimaryOpen, setPrimaryOpen] = useState(false);
  /** The text box comes first; what stands around it loads once it is there. */
  const [isStanding, setStanding] = useState(false);
  useEffect(() => {
    setStanding(true);
    loadAllTexts();
  }, []);

  const keep = (text: string) => {
    if (keptAs && isPresentIdentity(kept.owner)) keepTyped(keptAs, withAssetReferences(text, references));
  };
  const search = async (typed: string): Promise<boolean> => {
    const text = typed.trim();
    if (!text) {
      void showToast(t('pleaseEnterContent'));
      return false;
    }
    // Somebody else has signed in without a word: his own screen comes next.
    if (!isKnownAccount()) return false;
    try {
      if (!(await getSearchData(withAssetReferences(text, references)))) return false;
    } catch (error) {
      console.error('[composer] The question was not sent', error);
      return false;
    }
    clearSent(references);
    return true;
  };

  const externalInput = (value = '', { focus = true } = {}) => {
    const found = parseAssetReferences(value);
    setReferences(found.references);
    box.current?.fill(found.text, { focus });
  };
  const getDraft = () => withAssetReferences(box.current?.text(), references);
  const restore = useEffectEvent((text: string) => {
    if (!getDraft()) externalInput(text, { focus: false });
  });
  useEffect(() => (keptAs ? watchLateTyped(keptAs, (text) => restore(text)) : undefined), [keptAs]);

  useImperativeHandle(ref, () => ({
    externalInput,
    getDraft,
    openDocumentPicker() {
      if (globalLoading || fileParseLoading) return false;
      switchMode('text');
      return files.current?.openDocumentPicker() ?? false;
    },
  }));

  const isFocusAsked = query.get('focus') === '1';
  const showText = useEffectEvent(() => switchMode('text'));
  const answerAddress = useEffectEvent(() => {
    box.current?.focus();
    setQuery(
      (values) => {
        values.delete('focus');
        return values;
      },
      { replace: true },
    );
  });
  useEffect(() => {
    if (!isFocusAsked) return undefined;
    showText();
    const timer = setTimeout(() => answerAddress(), FOCUS_DELAY_MS);
    return () => clearTimeout(timer);
  }, [isFocusAsked]);

  const toolbar = useRef<HTMLDivElement>(null);
  const noteMode = (chatMode: string) => {
    // The row goes: whoever chose by key goes on with the question. Taps leave the focus where it was.
    if (toolbar.current?.contains(document.activeElement)) box.current?.focus();
    mode.noteManualMode(chatMode);
  };
  const isQuickVoice = input === 'text' || mode.chatMode === FLOW_TYPE_MAP.DEFAULT;
  const hasToolbar =
    isOrvex27 !== undefined && isQuickVoice && !mode.hidesModes && !projectScope && !mode.hasActiveMode;
  return (
    <div className="orvex-composer-shell">
      <ChatInputBox
        ref={box}
        bar={bar}
        initialText={kept.text}
        keep={keep}
        references={references}
        mode={mode}
        input={input}
        switchMode={switchMode}
        search={search}
        files={files}
        isAccompanied={isPrimaryOpen || references.length > 0 || hasCompany(bar, mode)}
        toolbar={
          hasToolbar && (
            <div ref={toolbar} className="composer-toolbar">
              <LazyPart ifFails="line">
                {isStanding && (
                  <ComposerModeControls
                    globalLoading={globalLoading}
                    onManualModeChange={noteMode}
                    scrollLeftRef={toolbarScroll}
                  />
                )}
              </LazyPart>
            </div>
          )
        }
        company={
          <LazyPart ifFails="line">
            {isStanding && (
              <QuestionCompany
                ref={files}
                bar={bar}
                mode={mode}
                references={references}
                onRemoveReference={(position) =>
                  setReferences(references.filter((_, index) => index !== position))
                }
                onPrimaryExpertOpenChange={setPrimaryOpen}
              />
            )}
          </LazyPart>
        }
      />
    </div>
  );
}
