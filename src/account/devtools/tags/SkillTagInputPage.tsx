/*
 * Tries out a message box made of segments: the one at `draft.active` is edited in a plain
 * `TagInput`, and the others are drawn before it as buttons and chips. Typing goes through
 * `write`, which also looks for a slash that opens the skill list. Picks, removals, samples and
 * moves to another segment go through `goOn`, which resets the slash state and asks for focus. The
 * serialized text is derived from the segments on each render.
 */
import { useLayoutEffect, useRef, useState } from 'react';
import { SkillOverlay } from '~/chat/composer/pickers/skills/SkillOverlay';
import { TagInput } from '~/chat/composer/tags/editor/TagInput';
import type { TagInputHandle } from '~/chat/composer/tags/editor/TagInputProps';
import { findSlashTrigger, type TriggerMatch } from '~/chat/tags/codec/findTrigger';
import { SkillTag } from '~/chat/tags/SkillTag';
import { getAppLanguage } from '~/i18n/appLanguage';
import { Button } from '~/ui/controls/Button';
import { IconButton } from '~/ui/controls/IconButton';
import { showToast } from '~/ui/showToast';
import { TestCard } from '../TestCard';
import {
  activeText,
  draftOf,
  insertTag,
  removeTag,
  type SkillDraft,
  writeAt,
  writeBehind,
  writeText,
} from './skillDraft';
import './SkillTagInputPage.css';
import { readSkillTags, skillTagText } from './skillTagText';
import { TagLabPage } from './TagLabPage';
import { TagOutput } from './TagOutput';
import { useLabSkills } from './useLabSkills';

const SLASH_SAMPLE = 'Please summarize this document and continue with /';
const TAG_SAMPLE = '请先使用{技能：上证指数实时行情}查询行情，再使用{技能：A股短线策略报告}进行分析';

const WORDS = {
  structure: { title: 'Structured Content' },
  text: { title: 'Serialized Plain Text', empty: 'No input yet' },
  bubble: { title: 'Question Bubble Preview', empty: 'No content yet' },
};

/**
 * Shared by the first state, the clear button and the change of account, so a draft must never be
 * changed in place.
 */
const EMPTY = draftOf([]);

/** What stands around the piece that is being written; a tap goes on writing there. */
function OtherSegments({ draft, onChange }: { draft: SkillDraft; onChange: (draft: SkillDraft) => void }) {
  // `place` is the index in the full list, which `active` and the draft functions count by. The
  // active segment is therefore skipped with null; filtering it out first would shift every index
  // behind it.
  return draft.segments.map((segment, place) => {
    if (place === draft.active) return null;
    if (segment.type === 'text')
      return (
        <button key={place} type="button" onClick={() => onChange(writeAt(draft, place))}>
          {segment.content || 'Tap to edit here'}
        </button>
      );
    // The capture handler runs on the way down, before the chip can stop the click. The close
    // button stands outside that span, so removing a tag doesn't also move the writing position.
    return (
      <span key={place} className="skill-tag-input-test__tag">
        {/* Chips keep taps to themselves. */}
        <span onClickCapture={() => onChange(writeBehind(draft, place))}>
          <SkillTag skill={segment.tag} />
        </span>
        <IconButton icon="close" label="Remove skill tag" onClick={() => onChange(removeTag(draft, place))} />
      </span>
    );
  });
}

/** Skills as tags in a plain text area, one piece of the text at a time. */
export function SkillTagInputPage() {
  // Read once, so the names in the text don't switch language while a draft is open.
  const [isEnglish] = useState(() => getAppLanguage() === 'en-US');
  const field = useRef<TagInputHandle>(null);
  // A ref because it is a note from `goOn` to the layout effect, not something to draw.
  const wantsFocus = useRef(false);
  const [draft, setDraft] = useState(EMPTY);
  // The slash being completed in the active segment; the skill list is open while this is set.
  const [trigger, setTrigger] = useState<TriggerMatch | null>(null);
  /** Place of the slash whose list the user has closed. */
  const [dismissed, setDismissed] = useState<number>();
  const text = skillTagText(draft.segments, isEnglish);
  const written = activeText(draft);

  // `trigger` and `dismissed` hold positions in the old active text, which mean nothing in the
  // next one, so both are dropped along with it.
  const goOn = (next: SkillDraft) => {
    wantsFocus.current = true;
    setDraft(next);
    setTrigger(null);
    setDismissed(undefined);
  };
  // Has no dependency list: it runs after each commit, and the ref decides whether there is
  // anything to do. The caret can be placed only now, when the text area holds the new segment;
  // for `abc` it goes to 3. Lowering the flag first keeps later renders from pulling the caret to
  // the end while the user types.
  useLayoutEffect(() => {
    if (!wantsFocus.current) return;
    wantsFocus.current = false;
    field.current?.focus();
    field.current?.textareaRef.current?.setSelectionRange(written.length, written.length);
  });
  const { catalog, skills, isLoading, reload } = useLabSkills({
    failed: 'Failed to load skills',
    // The list is closed in any case, as its skills are being retired; the draft is given up only
    // when the account has changed.
    onRetire: ({ accountChanged }) => {
      setTrigger(null);
      if (accountChanged) setDraft(EMPTY);
    },
  });

  // Keeps a closed list closed while the same slash is being typed after. In `a /` the slash is at
  // 2; closing the list stores 2, and typing `x` finds a slash at 2 again, so nothing opens. As
  // soon as no slash is found, or one at another place, the dismissal is forgotten.
  const write = (typed: string, caret: number) => {
    setDraft(writeText(draft, typed));
    const found = findSlashTrigger(typed, caret);
    const isDismissed = !!found && found.start === dismissed;
    if (!isDismissed) setDismissed(undefined);
    setTrigger(isDismissed ? null : found);
  };
  const choose = (id: string) => {
    const skill = skills.find(({ skillId }) => skillId === id);
    // The skills may have been reloaded since the list was drawn. If the id is no longer known, or
    // the slash is gone, the list just closes and the draft stays.
    if (!skill || !trigger) return setTrigger(null);
    const { skillId, nameCn, nameEn } = skill;
    // `||` also passes over an empty name, which `??` would keep. The label then fills any missing
    // name: a skill with only `nameCn` "A" gets "A" as its label and both names, even in English.
    const label = (isEnglish ? nameEn || nameCn : nameCn || nameEn) ?? '';
    const names = { label, nameCn: nameCn || label, nameEn: nameEn || label };
    return goOn(insertTag(draft, trigger, { id: skillId, skillId, type: 'skill', ...names, payload: skill }));
  };
  const tell = (name: string) => void showToast(`${name} button is visual only in this sandbox`);

  return (
    <TagLabPage
      title="TagInput-Mobile Spike"
      label="TagInput-Mobile Spike"
      isEmpty={!text.trim()}
      onVoice={() => tell('Voice')}
      onSend={() => tell('Send')}
      input={
        <div className="skill-tag-input-test">
          <OtherSegments draft={draft} onChange={goOn} />
          <p>Editing</p>
          <TagInput
            ref={field}
            value={written}
            maxRows={6}
            placeholder="Type / to search skills, Backspace at segment start to remove the previous tag"
            onChange={(typed, { target }) => write(typed, target.selectionStart ?? typed.length)}
            onKeyDown={(event) => {
              // Takes over Backspace only with the caret at the very start and nothing selected;
              // otherwise the text area deletes as usual. A missing text area yields undefined,
              // which also ends here.
              const { selectionStart, selectionEnd } = field.current?.textareaRef.current ?? {};
              // In the first segment this is -1, for which the lookup gives undefined, so the key
              // keeps its normal effect.
              const before = draft.active - 1;
              if (event.key !== 'Backspace' || selectionStart !== 0 || selectionEnd !== 0) return;
              if (draft.segments[before]?.type !== 'tag') return;
              // Keeps the browser from applying the same key press to the text area as well.
              event.preventDefault();
              goOn(removeTag(draft, before));
            }}
          />
          <SkillOverlay
            {...catalog}
            variant="composer"
            inline
            anchorRef={field}
            visible={!!trigger}
            showInternalTab={catalog.internalSkills.length > 0}
            loading={isLoading}
            searchKeyword={trigger?.query ?? ''}
            onSelectSkill={choose}
            onClose={() => {
              // Remembers which slash was closed, so that `write` doesn't reopen the list at the
              // next key.
              setDismissed(trigger?.start);
              setTrigger(null);
            }}
          />
        </div>
      }
    >
      <TestCard
        title="Spike Scope"
        description={
          <>
            This mobile spike keeps a lightweight <code>StructuredContent[]</code> model, supports segment
            switching, and lets us validate tag insertion, deletion, and soft keyboard behavior before
            touching the main chain.
          </>
        }
      >
        <div className="my-account__test-grid">
          <Button kind="filled" onClick={reload}>
            Reload Skills
          </Button>
          <Button onClick={() => goOn(draftOf(readSkillTags(SLASH_SAMPLE)))}>Fill Slash Sample</Button>
          <Button onClick={() => goOn(draftOf(readSkillTags(TAG_SAMPLE)))}>Fill Tag Sample</Button>
          <Button onClick={() => goOn(EMPTY)}>Clear</Button>
        </div>
        <p className="my-account__test-status">
          Loaded skills: {skills.length}
          {isLoading && ' (loading...)'}
        </p>
      </TestCard>
      <TagOutput segments={draft.segments} text={text} words={WORDS} />
    </TagLabPage>
  );
}
