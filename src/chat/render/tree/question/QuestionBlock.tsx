/*
 * Draws a question as the user sent it: the share checkbox, a copy button, chips for the selected
 * skills, the text and the files. QuestionBlock takes the words out of the raw question once, and
 * the copy button, the folding and the parsed segments all work from those same words. The
 * segments also decide whether the selected skills get chips of their own. Whether a long text is
 * open is local state of QuestionText, so it lasts only as long as that component stays mounted.
 */
import { type ReactNode, useMemo, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { copyText } from '~/app/host/copyText';
import { trackChatActionIfEnabled } from '~/app/host/tracking/trackingAdapter';
import { isSkillRecord } from '~/chat/tags/codec/isSkillRecord';
import { parseQuestionSegments } from '~/chat/tags/codec/parseQuestionSegments';
import { normalizeSegmentText } from '~/chat/tags/codec/tagTexts';
import { SkillTag } from '~/chat/tags/SkillTag';
import {
  type AttachmentRecord,
  attachmentRecord,
  type ChatAttachment,
} from '~/chat/engine/conversation/ChatAttachment';
import { questionWords } from '~/chat/engine/conversation/questionWords';
import type { SelectedSkill } from '~/chat/engine/conversation/QAItem';
import { IconButton } from '~/ui/controls/IconButton';
import { showToast } from '~/ui/showToast';
import './QuestionBlock.css';
import { QuestionFileItem } from './QuestionFileItem';
import { QuestionTagText } from './QuestionTagText';
import { ShareSelectCheckbox } from './ShareSelectCheckbox';

function QuestionFiles({ files }: { files: AttachmentRecord[] }) {
  if (!files.length) return null;
  // A single file gets a box class of its own. The position is part of each key because the same
  // fileId may occur twice in one question.
  return (
    <div className={files.length === 1 ? 'max-with-file-box' : 'files-box'}>
      {files.map((file, position) => (
        <QuestionFileItem key={`${file.fileId}_${position}`} fileInfo={file} />
      ))}
    </div>
  );
}

/** Shown by a tap on the question's text. */
function CopyButton({ text, index }: { text: string; index: string | number }) {
  const { t } = useTranslation();
  // The tap is tracked whether or not the copy succeeds; the result of copyText only picks the
  // toast. The text is normalized first, so what lands on the clipboard can differ from the raw
  // words.
  const copy = () => {
    trackChatActionIfEnabled('questionCopy');
    void showToast(t(copyText(normalizeSegmentText(text)) ? 'CopyMsg' : 'MyAccountApiKeyCopyFailed'));
  };
  return (
    <IconButton
      icon="copy"
      className={`orvex-question-button orvex-question-button-item-${index}`}
      label={t('Copy')}
      onClick={copy}
    />
  );
}

/** So many lines, or letters that make as many, push the answer off the screen. */
const isLong = (text: string) => text.length > 400 || text.split('\n', 12).length > 11;

/** The words of a question; many of them are folded. */
function QuestionText({
  words,
  index,
  children,
}: {
  words: string;
  index: string | number;
  children: ReactNode;
}) {
  const { t } = useTranslation();
  const [isOpen, setIsOpen] = useState(false);
  // A text of 401 letters folds, and so does one of 12 short lines; 400 letters on 11 lines stay
  // open. The limit given to split stops it at 12 pieces, which is enough to tell.
  const isFolded = !isOpen && isLong(words);
  return (
    <>
      <div
        className={`question-text-content-box show-copy-flag${isFolded ? ' is-folded' : ''}`}
        data-index={index}
        role="heading"
        aria-level={2}
      >
        {children}
      </div>
      {isLong(words) && (
        <button
          type="button"
          className="question-text-fold"
          aria-expanded={isOpen}
          onClick={() => setIsOpen(!isOpen)}
        >
          {t(isOpen ? 'a2a.steps.hide' : 'a2a.steps.show')}
        </button>
      )}
    </>
  );
}

interface QuestionBlockProps {
  question?: string;
  file?: AttachmentRecord | null;
  files?: ChatAttachment[];
  taskId: string;
  /** Tells the questions of the list apart. */
  index?: string | number;
  itemIsloading?: boolean;
  selectedSkills?: SelectedSkill[];
}

/** What the user asked, with the skills, securities and files that belong to it. */
export function QuestionBlock({
  question = '',
  file,
  files = [],
  taskId,
  index = 0,
  itemIsloading = false,
  selectedSkills = [],
}: QuestionBlockProps) {
  const words = questionWords(question);
  const segments = useMemo(() => parseQuestionSegments(words), [words]);
  // A skill that is named inside the text already shows there as a chip, so one such segment drops
  // the whole row above the text.
  const skills = segments.some(({ type }) => type === 'skill') ? [] : selectedSkills.filter(isSkillRecord);
  // A filled list wins over the single file, which counts only when the list is empty.
  const records = files.length ? files.map(attachmentRecord) : file ? [file] : [];
  return (
    <div className="question-block">
      <ShareSelectCheckbox taskId={taskId} itemIsloading={itemIsloading} />
      <CopyButton text={words} index={index} />
      <div className="chat-list-item-question" data-index={index}>
        {skills.length > 0 && (
          <div className="question-skills">
            {skills.map((skill) => (
              <SkillTag key={skill.skillId || skill.nameCn || skill.nameEn} skill={skill} />
            ))}
          </div>
        )}
        <QuestionText words={words} index={index}>
          <QuestionTagText segments={segments} />
        </QuestionText>
        <QuestionFiles files={records} />
      </div>
    </div>
  );
}
