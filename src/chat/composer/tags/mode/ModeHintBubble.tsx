/*
 * Offers example questions as buttons and hands the prompt of the pressed one to the owner, which
 * decides what to do with it. The examples come from examplesOverride alone; the mode and the
 * skill flag affect just the styling class.
 */
import { Icon } from '~/ui/icons/Icon';
import { composerModeKind } from './composerModeKind';
import './mode.css';
import { normalizeModeHintExamples } from './normalizeModeHintExamples';

interface ModeHintBubbleProps {
  chatMode?: string;
  hasSkill?: boolean;
  /**
   * Receives the full prompt, not the title that the button shows.
   */
  onExampleClick: (prompt: string) => void;
  /** What the message box holds: the example that stands there is marked. */
  currentValue?: string;
  /** Texts or records. */
  examplesOverride?: unknown;
}

/** Questions to start with, over the message box. */
export function ModeHintBubble({
  chatMode,
  hasSkill = false,
  onExampleClick,
  currentValue = '',
  examplesOverride,
}: ModeHintBubbleProps) {
  // The input is of unknown shape, so it is normalized before use. Prompts serve as React keys and
  // should therefore differ from one another.
  const examples = normalizeModeHintExamples(examplesOverride);
  if (!examples.length) return null;
  return (
    <div className={`mode-hint-bubble mode-hint-bubble--${composerModeKind(chatMode, hasSkill)}`}>
      <div className="mode-hint-bubble__examples">
        {examples.map(({ title, prompt }) => (
          <button
            key={prompt}
            type="button"
            className={`mode-hint-bubble__example${prompt === currentValue.trim() ? ' is-matched' : ''}`}
            onClick={() => onExampleClick(prompt)}
          >
            <span>{title}</span>
            <Icon name="next" />
          </button>
        ))}
      </div>
    </div>
  );
}
