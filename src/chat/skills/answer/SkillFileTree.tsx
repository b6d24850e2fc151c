/*
 * Shows a card with the number of files in a skill and, once the card is pressed, a panel with the
 * tree itself. The raw tree is read into nodes first, and both the count and the panel work from
 * those nodes. The panel goes through StepPortal and depends on the visible flag that useStepNote
 * keeps for this _id.
 */
import { useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import '~/chat/render/steps/agents/AgentStepRow.css';
import type { AnswerRendererProps } from '~/chat/render/tree/AnswerRenderer';
import { StepPortal } from '~/chat/render/tree/StepPortal';
import { useStepNote } from '~/chat/render/tree/useStepNote';
import { Icon } from '~/ui/icons/Icon';
import { FileViewTree } from './FileViewTree';
import { readSkillFiles, skillFilesIn } from './SkillFileNode';
import './SkillFileTree.css';

type SkillFileTreeProps = Pick<AnswerRendererProps, '_id'> & { fileTree?: unknown };

/** The files of a skill that the agent has written: how many there are, and a panel to read them in. */
export function SkillFileTree({ fileTree, _id }: SkillFileTreeProps) {
  const { t } = useTranslation();
  const { visible, show } = useStepNote({ itemNoteId: _id });
  // Read again only when fileTree is another object, so a tree changed in place would not be
  // noticed.
  const nodes = useMemo(() => readSkillFiles(fileTree), [fileTree]);
  // A missing or empty tree leaves no card at all.
  if (!nodes.length) return null;
  return (
    <div className="SkillFileTree">
      <span className="SkillFileTree-label">{t('skill_file_label')}</span>
      <button type="button" className="SkillFileTree-card" onClick={show}>
        <Icon name="skill" />
        <span className="SkillFileTree-count">
          {t('skill_file_count', { count: skillFilesIn(nodes).length })}
        </span>
        <Icon name="eye" size={18} />
        {t('skill_file_view')}
      </button>
      {visible && (
        <StepPortal>
          <div className="agent-step__result-panel">
            <div className="agent-step__result-body">
              <FileViewTree nodes={nodes} />
            </div>
          </div>
        </StepPortal>
      )}
    </div>
  );
}
