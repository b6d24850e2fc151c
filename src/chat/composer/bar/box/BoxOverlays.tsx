import { type RefObject, useEffect, useState } from 'react';
import { lazyComponent } from '~/ui/lazyComponent';
import { LazyPart } from '~/ui/load/LazyPart';
import { preloadLater } from '~/ui/preloadLater';
import type { FileOpeners } from '../../attachments/useComposerFileChooser';
import type { TagInputHandle } from '../../tags/editor/TagInputProps';
import type { QuestionInputBarProps } from '../QuestionInputBarProps';
import { skillTagSegment } from '../triggers/skillTagSegment';
import type { ActiveMode } from '../useActiveMode';
import type { AddSheet } from './useAddSheet';
import type { QuestionField } from './useQuestionField';
import type { QuestionInput } from './useQuestionInput';

const TriggerPickers = lazyComponent(() =>
  import('../triggers/TriggerPickers').then((m) => m.TriggerPickers),
);
const ComposerAddSheet = lazyComponent(() =>
  import('../../pickers/addSheet/ComposerAddSheet').then((m) => m.ComposerAddSheet),
);
const FullscreenInput = lazyComponent(() =>
  import('../fullscreen/FullscreenInput').then((m) => m.FullscreenInput),
);

/** On a slow network the first tap would else seem to do nothing. */
const preloadSheets = () => Promise.all([ComposerAddSheet.preload(), TriggerPickers.preload()]);

interface BoxOverlaysProps {
  bar: QuestionInputBarProps;
  mode: ActiveMode;
  hasFile: boolean;
  field: QuestionField;
  writing: QuestionInput;
  sheet: AddSheet;
  files: RefObject<FileOpeners | null>;
  fullscreen: { isOpen: boolean; handle: RefObject<TagInputHandle | null>; close: () => void };
  canSend: boolean;
  onSend: () => void;
}

/** What opens over the page for the question. Each part loads when it is first asked for. */
export function BoxOverlays(props: BoxOverlaysProps) {
  const { bar, mode, hasFile, field, writing, sheet, files, fullscreen, canSend, onSend } = props;
  const { projectScope, globalLoading } = bar;
  const { triggers } = writing;
  /** Once there they stay, for the way out of their sheets. */
  const [hasPickers, setHasPickers] = useState(false);
  if (triggers.open && !hasPickers) setHasPickers(true);
  useEffect(() => preloadLater(preloadSheets), []);

  const closePickers = () => {
    triggers.dismiss();
    setHasPickers(false);
  };
  const closeFullscreen = () => {
    fullscreen.handle.current?.blur();
    fullscreen.close();
  };
  const opener =
    (kind: keyof FileOpeners): FileOpeners[typeof kind] =>
    (options) =>
      files.current?.[kind](options) ?? false;
  return (
    <>
      <LazyPart onClose={closePickers}>
        {hasPickers && (
          <TriggerPickers
            open={triggers.open}
            bar={bar}
            mode={mode}
            hasFile={hasFile}
            anchorRef={writing.handle}
            onSearch={triggers.search}
            onClose={({ restoreFocus = true } = {}) => {
              const caret = triggers.open?.end;
              triggers.dismiss();
              if (restoreFocus) field.focus(caret === undefined ? undefined : { start: caret, end: caret });
            }}
            onTaken={writing.take}
            onTag={(segment) => {
              if (!writing.insertTag(segment, triggers.open)) triggers.search('');
            }}
          />
        )}
      </LazyPart>
      <LazyPart onClose={() => sheet.dismiss('failed')}>
        {sheet.view && (
          <ComposerAddSheet
            visible={sheet.isOpen}
            initialView={sheet.view}
            hideModeToggle={mode.hidesModes}
            lockedExpertLabel={mode.isLocked ? mode.expertLabel : ''}
            globalLoading={globalLoading}
            onManualModeChange={mode.noteManualMode}
            projectScope={
              projectScope && mode.hasTags
                ? {
                    ...projectScope,
                    onInsertSkill: (skill) => {
                      const { ready, skillLoading, skillError, skills } = projectScope;
                      const isListed = skills?.some(({ skillId }) => skillId === skill.skillId);
                      if (!ready || skillLoading || skillError || !isListed) return false;
                      return writing.insertTag(skillTagSegment(skill), sheet.takeCaret());
                    },
                  }
                : projectScope
            }
            openDocumentPicker={opener('openDocumentPicker')}
            openImagePicker={opener('openImagePicker')}
            openCameraPicker={opener('openCameraPicker')}
            onDismiss={sheet.dismiss}
          />
        )}
      </LazyPart>
      <LazyPart onClose={closeFullscreen}>
        {fullscreen.isOpen && (
          <FullscreenInput
            handle={fullscreen.handle}
            input={writing.input}
            canSend={canSend}
            onClose={closeFullscreen}
            onSend={() => {
              closeFullscreen();
              onSend();
            }}
          />
        )}
      </LazyPart>
    </>
  );
}
