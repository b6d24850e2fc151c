import { useEffect, useEffectEvent, useId, useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { AvatarImage } from '~/ui/pictures/AvatarImage';
import { Icon } from '~/ui/icons/Icon';
import { useLayer } from '~/ui/layer/useLayer';
import expertAvatar from '../experts/expertAvatar.svg';
import { ExpertPicture } from '../experts/ExpertPicture';
import { ChoiceCard } from '../popover/ChoiceCard';
import { ComposerSuggestionPopover } from '../popover/ComposerSuggestionPopover';
import { type ComposerExpert, expertKey, type ProjectScope } from '../ProjectScope';
import { notifyWorkComposerOverlay, watchWorkComposerOverlay } from '../workComposerOverlay';
import '../../../tags/tags.css';
import './chips.css';

/** It finds its place only after it has been drawn. */
const LIST_PLACED_MS = 100;

interface PrimaryExpertSwitchProps {
  projectScope: ProjectScope;
  onOpenChange?: (isOpen: boolean) => void;
}

const nameOf = ({ name, sendName, canonicalName }: ComposerExpert) => name || sendName || canonicalName || '';

/** Everybody who may lead in place of the present one, each once. */
function otherExperts({ primaryExpertOptions, fixedExpert, experts = [] }: ProjectScope, current: string) {
  const seen = new Set([current]);
  return (primaryExpertOptions ?? [fixedExpert, ...experts]).filter((expert): expert is ComposerExpert => {
    if (!expert || seen.has(expertKey(expert))) return false;
    seen.add(expertKey(expert));
    return true;
  });
}

/** The expert who leads a project's next message, with the others to choose from. */
export function PrimaryExpertSwitch({ projectScope, onOpenChange }: PrimaryExpertSwitchProps) {
  const { t } = useTranslation();
  const { projectId, ready, primaryExpertDisabled, onSelectPrimaryExpert } = projectScope;
  const current = projectScope.primaryExpert ?? projectScope.fixedExpert;
  const currentKey = current ? expertKey(current) : '';
  const options = otherExperts(projectScope, currentKey);
  const isSwitchable = options.length > 0 && !!onSelectPrimaryExpert;
  const isEnabled = isSwitchable && ready && !primaryExpertDisabled;
  const chip = useRef<HTMLButtonElement>(null);
  const list = useRef<HTMLDivElement>(null);
  const nameId = useId();
  /** The list stands at the end of the page: who opens it by key is led there, and back. */
  const isByKey = useRef(false);
  /** Asked for beside this project and expert; any other closes the list. */
  const place = JSON.stringify([projectId, currentKey]);
  const [askedAt, setAskedAt] = useState('');
  const isOpen = isEnabled && askedAt === place;
  if (askedAt && !isOpen) setAskedAt('');

  useLayer(() => setAskedAt(''), isOpen);
  useEffect(() => {
    if (!isOpen) return undefined;
    onOpenChange?.(true);
    return () => onOpenChange?.(false);
  }, [isOpen, onOpenChange]);

  const close = () => {
    setAskedAt('');
    if (isByKey.current) chip.current?.focus();
  };
  const closeByKey = useEffectEvent(close);
  useEffect(() => {
    if (!isOpen) return undefined;
    // Wherever the focus is: a tap on the chip leaves it in the text.
    const handleKey = (event: KeyboardEvent) => {
      if (event.key !== 'Escape') return;
      event.preventDefault();
      closeByKey();
    };
    document.addEventListener('keydown', handleKey, true);
    const timer = setTimeout(() => {
      if (isByKey.current) list.current?.querySelector<HTMLElement>('[role=option]')?.focus();
    }, LIST_PLACED_MS);
    return () => {
      document.removeEventListener('keydown', handleKey, true);
      clearTimeout(timer);
    };
  }, [isOpen]);

  useEffect(
    () =>
      watchWorkComposerOverlay(({ composer, kind }) => {
        if (kind !== 'primary' && composer.contains(chip.current)) setAskedAt('');
      }),
    [],
  );

  if (!current) return null;
  const label = nameOf(current) || 'Zolt Orvex';
  const choose = (expert: ComposerExpert) => {
    onSelectPrimaryExpert?.(expert);
    close();
  };
  return (
    <>
      <button
        ref={chip}
        type="button"
        className="orvex-skill-tag orvex-work-primary-expert"
        title={current.sendName || label}
        aria-label={t('composer.switchPrimaryExpert')}
        aria-describedby={nameId}
        aria-haspopup="listbox"
        aria-expanded={isOpen}
        disabled={!isEnabled}
        data-testid="chat-pinned-expert-tag"
        onClick={({ detail }) => {
          isByKey.current = !detail;
          if (!isOpen) notifyWorkComposerOverlay(chip.current, 'primary');
          setAskedAt(isOpen ? '' : place);
        }}
      >
        <AvatarImage
          className="orvex-expert-tag-avatar"
          src={current.icon || current.avatar}
          name={label}
          fallbackSrc={expertAvatar}
        />
        <span id={nameId} className="orvex-skill-tag-text">
          {label}
        </span>
        {isSwitchable && <Icon name="down" className="orvex-tag-close" />}
      </button>
      <ComposerSuggestionPopover
        title={t('composer.experts')}
        visible={isOpen}
        inline
        anchorRef={chip}
        onClose={() => setAskedAt('')}
      >
        <div
          ref={list}
          className="composer-expert-selector orvex-work-primary-expert-selector"
          role="listbox"
          aria-label={t('composer.switchPrimaryExpert')}
          onBlur={({ currentTarget, relatedTarget }) => {
            if (relatedTarget && !currentTarget.contains(relatedTarget)) setAskedAt('');
          }}
        >
          <div className="composer-expert-cards">
            {options.map((expert) => (
              <ChoiceCard
                key={expertKey(expert)}
                icon={<ExpertPicture expert={expert} />}
                title={nameOf(expert)}
                description={expert.description}
                role="option"
                aria-selected={false}
                aria-label={t('composer.switchTo', { name: nameOf(expert) })}
                data-testid="work-primary-expert-option"
                onClick={() => choose(expert)}
              />
            ))}
          </div>
        </div>
      </ComposerSuggestionPopover>
    </>
  );
}
