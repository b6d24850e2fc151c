/*
 * Lays out what accompanies the question: file inputs, mode header, attachments, chips and
 * references. The mode decides whether the header appears and whether it stands above the
 * attachments or among the chips. Removals from header and chips meet in one handler, which either
 * changes the mode or drops a skill. The functions that open the file choosers are handed to the
 * parent through the ref.
 */
import { type Ref, useImperativeHandle } from 'react';
import { FLOW_TYPE_MAP } from '~/app/base/conversation/chatConstants';
import { a2aActions } from '~/chat/engine/store/a2aSlice';
import { appStore } from '~/chat/engine/store/store';
import type { AssetReference } from '~/chat/engine/conversation/assetReferences';
import { AttachmentList } from '../../attachments/AttachmentList';
import { type FileOpeners, useComposerFileChooser } from '../../attachments/useComposerFileChooser';
import { useNativeFilePickers } from '../../attachments/useNativeFilePickers';
import { ChatInputMixedTags } from '../../pickers/chips/ChatInputMixedTags';
import { DraftReferences } from '../../pickers/chips/DraftReferences';
import { setPartner } from '../../pickers/modes/setPartner';
import { useModelTiers } from '../../tags/tiers/useModelTiers';
import type { QuestionInputBarProps } from '../QuestionInputBarProps';
import type { ActiveMode } from '../useActiveMode';
import { ActiveModeHeader } from './ActiveModeHeader';
import { leaveMode, removeSkill } from './leaveMode';

interface QuestionCompanyProps {
  ref: Ref<FileOpeners>;
  bar: QuestionInputBarProps;
  mode: ActiveMode;
  references: readonly AssetReference[];
  onRemoveReference: (position: number) => void;
  onPrimaryExpertOpenChange: (isOpen: boolean) => void;
}

/**
 * Ids that stand for a whole mode. Any other id reaching remove, except quick-mode, is taken for a
 * skill, so a new mode id has to be added here.
 */
const MODES = ['agent-mode', 'expert-mode', 'deep-research-mode'];

/** What stands over the question: who answers it, and what goes along. */
export function QuestionCompany({
  ref,
  bar,
  mode,
  references,
  onRemoveReference,
  onPrimaryExpertOpenChange,
}: QuestionCompanyProps) {
  const { projectScope, globalLoading, fileParseLoading, fixedExpertLabel, onHeaderAction } = bar;
  // Replaces the whole row of chips, including the place where a locked expert's header would go.
  const { workMode = false, tagsSlot } = bar;
  const { expertLabel, isLocked, assistant } = mode;
  // Questions carry them, whether or not the header that shows them is there.
  const tiers = useModelTiers(fixedExpertLabel ? FLOW_TYPE_MAP.AGENT : mode.chatMode);
  // Shared by the chooser, which uploads through it, and the attachment list, which cancels
  // through it.
  const bridge = useNativeFilePickers({ enabled: !workMode });
  const { inputs, ...openers } = useComposerFileChooser({
    bridge,
    enabled: !workMode,
    disabled: globalLoading || fileParseLoading,
  });
  // Without a dependency list this runs after each render, so the parent's ref holds openers that
  // know the current disabled state.
  useImperativeHandle(ref, () => openers);

  const remove = ({ skillId }: { skillId: string }) => {
    // Tested first because quick-mode is missing from MODES and would otherwise be removed as a
    // skill. A locked mode ignores its removal, while skills can still go.
    if (skillId === 'quick-mode') mode.noteManualMode('');
    else if (!MODES.includes(skillId)) removeSkill(skillId);
    else if (!isLocked) leaveMode();
  };
  // An expert whom one may leave is a chip, an advisor has the whole page.
  const isHeaderShown =
    mode.hasActiveMode && !mode.hidesModes && !projectScope && (isLocked ? !assistant : !expertLabel);
  // False when nothing is to be shown, which React draws as nothing and fixedExpertTag receives as
  // it is.
  const header = isHeaderShown && (
    <ActiveModeHeader
      mode={mode}
      tiers={tiers}
      hasFixedExpert={!!fixedExpertLabel}
      onHeaderAction={onHeaderAction}
      onRemove={remove}
    />
  );
  // The header has one place at a time. Locked with an expert label and no tagsSlot, it goes among
  // the chips; with a tagsSlot those chips aren't drawn, so it stays above the attachments.
  const isHeaderChip = isLocked && !!expertLabel && !tagsSlot;
  return (
    <>
      {inputs}
      {!isHeaderChip && header}
      <AttachmentList onCancel={bridge.cancelCurrentUpload} />
      {tagsSlot ?? (
        <ChatInputMixedTags
          fixedExpertTag={isHeaderChip && header}
          activeExpert={projectScope || isLocked ? '' : expertLabel}
          activeExpertIcon={mode.expertIcon}
          projectScope={projectScope}
          skills={mode.shownSkills}
          selectedSecurities={mode.securities}
          hasActiveMode={mode.hasActiveMode}
          onRemoveSkill={remove}
          onRemoveStock={({ code }) =>
            appStore.dispatch(
              a2aActions.setSelectedSecurities(mode.securities.filter((one) => one.code !== code)),
            )
          }
          onRemoveExpert={() => setPartner()}
          onPrimaryExpertOpenChange={onPrimaryExpertOpenChange}
        />
      )}
      <DraftReferences references={references} onRemove={onRemoveReference} />
    </>
  );
}
