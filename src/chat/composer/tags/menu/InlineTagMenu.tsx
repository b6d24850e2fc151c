/*
 * Draws the list of candidates in a portal on the document body, at a place measured from the
 * field. The owner holds the list and the active index and passes both in; choosing, retrying and
 * dismissing go back to it through callbacks. The only state kept here is the placement, which is
 * measured when the menu mounts and again whenever the watcher reports a change.
 */
import { useEffect, useLayoutEffect, useRef, useState } from 'react';
import { createPortal } from 'react-dom';
import { useTranslation } from 'react-i18next';
import {
  type SuggestionPlacement,
  watchPlacement,
} from '~/chat/composer/pickers/popover/suggestionPlacement';
import { IconButton } from '~/ui/controls/IconButton';
import './InlineTagMenu.css';
import { placeMenu } from './placeMenu';
import type { TagCandidate } from './TagTrigger';

/**
 * One value carries the whole state of loading. Both words have a length above zero, so a test for
 * length 0 holds for an empty array alone.
 */
export type CandidateList = 'loading' | 'failed' | TagCandidate[];

/**
 * The option's element and the field's aria-activedescendant both take their id from here, so the
 * two must go on sharing it.
 */
export const optionId = (menuId: string, index: number): string => `${menuId}-option-${index}`;

interface InlineTagMenuProps {
  id: string;
  /** What the menu stands beside. */
  field: HTMLElement;
  title?: string;
  list: CandidateList;
  activeIndex: number;
  onChoose: (candidate: TagCandidate) => void;
  onRetry: () => void;
  onDismiss: () => void;
}

/** The candidates for a chip. The field keeps the focus all the while. */
export function InlineTagMenu({
  id,
  field,
  title,
  list,
  activeIndex,
  onChoose,
  onRetry,
  onDismiss,
}: InlineTagMenuProps) {
  const { t } = useTranslation();
  const [placement, setPlacement] = useState<SuggestionPlacement>();
  const activeOption = useRef<HTMLButtonElement>(null);

  // A layout effect measures before the browser paints, so the first render, which has no
  // placement yet, is never seen as a gap.
  useLayoutEffect(() => {
    const place = () => setPlacement(placeMenu(field));
    place();
    return watchPlacement(field, place);
  }, [field]);
  useEffect(() => {
    void activeOption.current?.scrollIntoView({ block: 'nearest' });
  }, [activeIndex]);

  // Without room on either side the menu draws nothing but stays mounted, so a later placement can
  // bring it back.
  if (!placement?.maxHeight) return null;
  const heading = title || t('composer.chooseTag');
  return createPortal(
    <div
      id={id}
      className="orvex-inline-tag-menu"
      role="listbox"
      aria-label={heading}
      style={placement}
      onMouseDown={(event) => event.preventDefault()}
    >
      <div className="orvex-inline-tag-menu__heading">
        <span>{heading}</span>
        <IconButton icon="close" label={t('composer.closeCandidates')} onClick={onDismiss} />
      </div>
      {list === 'loading' && <p role="status">{t('sheet.loading')}</p>}
      {list === 'failed' && (
        <button type="button" className="orvex-inline-tag-menu__retry" onClick={onRetry}>
          {t('work.loadRetry')}
        </button>
      )}
      {list.length === 0 && <p role="status">{t('work.noMatches')}</p>}
      {Array.isArray(list) &&
        list.map((candidate, index) => (
          <button
            key={candidate.id}
            ref={index === activeIndex ? activeOption : undefined}
            type="button"
            id={optionId(id, index)}
            className="orvex-inline-tag-menu__option"
            role="option"
            aria-selected={index === activeIndex}
            onClick={() => onChoose(candidate)}
          >
            {candidate.label}
            {candidate.description && <small>{candidate.description}</small>}
          </button>
        ))}
    </div>,
    document.body,
  );
}
