/*
 * Keeps the state of the candidate menu and hands its owner the handlers, the menu element and the
 * ARIA attributes for the editor. The hook listens to nothing itself: the owner calls check when
 * the text or caret may have changed, and offers keys to keyDown first. A trigger found by check
 * opens the menu as loading, and an effect then fetches the candidates for it. A choice replaces
 * the trigger and its query with a chip.
 */
import { type FocusEvent, type KeyboardEvent, useEffect, useId, useRef, useState } from 'react';
import type { TagEditor } from '../editor/TagEditor';
import { type ActiveTrigger, findActiveTrigger, isSamePlace } from './activeTrigger';
import { type CandidateList, InlineTagMenu, optionId } from './InlineTagMenu';
import type { TagCandidate, TagOptions, TagTrigger } from './TagTrigger';

const TYPING_PAUSE_MS = 150;
const MAX_CANDIDATES = 50;

/**
 * Groups are flattened before the cut, so the limit holds for the whole list: two groups of 30
 * give the first 30 and then 20.
 */
const candidatesOf = (options: TagOptions | undefined): TagCandidate[] =>
  (options ?? [])
    .flatMap((option) => ('options' in option ? option.options : [option]))
    .slice(0, MAX_CANDIDATES);

interface OpenMenu {
  trigger: ActiveTrigger;
  list: CandidateList;
  activeIndex: number;
}

const openAt = (trigger: ActiveTrigger): OpenMenu => ({ trigger, list: 'loading', activeIndex: 0 });

interface InlineTagMenuOptions {
  editor: TagEditor;
  mentions: readonly TagTrigger[];
  isEnabled: boolean;
}

/** Candidates for a chip, offered while the user types on behind a trigger. */
export function useInlineTagMenu({ editor, mentions, isEnabled }: InlineTagMenuOptions) {
  const id = `orvex-inline-tag-${useId()}`;
  const [state, setState] = useState<OpenMenu>();
  // Disabling hides the menu and cancels its request through the effect's cleanup, though the
  // state itself stays.
  const open = isEnabled ? state : undefined;
  const candidates = Array.isArray(open?.list) ? open.list : [];
  const candidate = open && candidates[open.activeIndex];
  /** The user has closed the menu here and types on. */
  const dismissed = useRef<ActiveTrigger>(undefined);

  const trigger = open?.trigger;
  // Runs for each new trigger object, not for each new list: show keeps the trigger it finds. That
  // is why a retry copies the trigger, as the same object would start nothing.
  useEffect(() => {
    if (!trigger) return undefined;
    // Clearing the timer can't stop a request already under way, so this flag keeps a late answer
    // from landing in the list of a newer query.
    let isCurrent = true;
    const show = (list: CandidateList) => {
      if (isCurrent) setState((menu) => menu && { ...menu, list });
    };
    const timer = setTimeout(() => {
      // Calling options inside the chain turns an exception thrown at once into a rejection, so it
      // too shows as failed.
      Promise.resolve(trigger.query)
        .then(trigger.definition.options)
        .then(
          (options) => show(candidatesOf(options)),
          () => show('failed'),
        );
    }, TYPING_PAUSE_MS);
    return () => {
      isCurrent = false;
      clearTimeout(timer);
    };
  }, [trigger]);

  const close = () => setState(undefined);
  const check = () => {
    if (!isEnabled || editor.isComposing || !mentions.length) return;
    const found = findActiveTrigger(editor.selectedRange(), mentions);
    if (found && isSamePlace(found, dismissed.current)) return close();
    dismissed.current = undefined;
    setState((menu) => {
      // Returning the same object keeps the loaded list and the active index when only the check
      // was repeated. A changed query starts again at loading and index 0.
      const isSame = isSamePlace(menu?.trigger, found) && menu?.trigger.query === found?.query;
      return isSame ? menu : found && openAt(found);
    });
  };
  const dismiss = () => {
    dismissed.current = trigger;
    close();
  };
  const choose = ({ id: tagId, label, description, payload }: TagCandidate) => {
    if (!trigger || editor.isLocked) return;
    const { definition, node, start, end, query } = trigger;
    close();
    if (!editor.element.contains(node) || node.data.slice(start, end) !== definition.trigger + query) return;
    const range = document.createRange();
    range.setStart(node, start);
    range.setEnd(node, end);
    editor.insertTagAt({ id: tagId, type: definition.type, label, description, payload }, range);
  };

  /** Whether the menu has taken the key. */
  const keyDown = (event: KeyboardEvent): boolean => {
    if (!open) return false;
    const move = (step: number) => {
      const { length } = candidates;
      // Adding the length keeps a step up from index 0 positive: with 5 candidates, (0 - 1 + 5) %
      // 5 is 4. An empty list stays at 0, where the remainder would be NaN.
      const activeIndex = length && (open.activeIndex + step + length) % length;
      setState({ ...open, activeIndex });
    };
    const isPlain = !event.shiftKey && !event.ctrlKey && !event.altKey && !event.metaKey;
    if (event.key === 'Escape') dismiss();
    else if (event.key === 'ArrowDown') move(1);
    else if (event.key === 'ArrowUp') move(-1);
    else if (event.key === 'Enter' && isPlain && candidate) choose(candidate);
    else return false;
    event.preventDefault();
    return true;
  };

  return {
    check,
    close,
    keyDown,
    onBlur: ({ relatedTarget }: FocusEvent) => {
      // Focus that moves into the menu leaves it open; a null target counts as outside. This
      // closes without a dismissal, so the next check may open it again.
      if (!document.getElementById(id)?.contains(relatedTarget)) close();
    },
    menu: open && (
      <InlineTagMenu
        id={id}
        field={editor.element}
        title={open.trigger.definition.menuTitle}
        list={open.list}
        activeIndex={open.activeIndex}
        onChoose={choose}
        onRetry={() => setState(openAt({ ...open.trigger }))}
        onDismiss={dismiss}
      />
    ),
    editorProps: isEnabled
      ? ({
          'aria-autocomplete': 'list',
          'aria-haspopup': 'listbox',
          'aria-controls': open && id,
          'aria-activedescendant': candidate && optionId(id, open.activeIndex),
        } as const)
      : {},
  };
}
