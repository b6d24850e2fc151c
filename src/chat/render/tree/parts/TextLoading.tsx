import { useEffect, useState } from 'react';
import { FLOW_TYPE_MAP } from '~/app/base/conversation/chatConstants';
import { isBrokenOff } from '~/chat/engine/protocol/taskStates';
import './TextLoading.css';

const LINE_PX = 25;
const STEP_MS = 500;

interface TextLoadingProps {
  /** One phrase or all of them; the last is the newest. */
  text?: string | string[];
  /** Called at every step once the last phrase is reached. */
  onLoaded?: () => void;
  /** The answer is followed again from somewhere in the middle: only the newest phrase is news. */
  _isResubscribe?: boolean;
  LineNum?: number;
  _chatMode?: string;
  /** Of the question: what the agent was doing when it broke off, it no longer does. */
  taskState?: string;
}

/** What has been shown and what the agent says now make one list that only grows. */
function withNews(seen: string[], text: string | string[]): string[] {
  if (!Array.isArray(text)) return seen.includes(text) ? seen : [...seen, text];
  return text.length > seen.length ? [...seen, ...text.slice(seen.length)] : seen;
}

/** Rolls through phrases that say what the agent is doing. */
export function TextLoading({
  text = '',
  onLoaded,
  _isResubscribe = false,
  LineNum = 1,
  _chatMode,
  taskState,
}: TextLoadingProps) {
  const [phrases, setPhrases] = useState<string[]>([]);
  const [position, setPosition] = useState(0);

  const known = text.length ? withNews(phrases, text) : phrases;
  if (known !== phrases) setPhrases(known);

  const last = known.length - 1;
  const isAtEnd = position >= last;
  useEffect(() => {
    if (last < 0 || (isAtEnd && !onLoaded)) return undefined;
    const step = () => (isAtEnd ? onLoaded?.() : setPosition((current) => Math.min(current + 1, last)));
    const timer = setInterval(step, STEP_MS);
    return () => clearInterval(timer);
  }, [last, isAtEnd, onLoaded]);

  if (!text.length || isBrokenOff(taskState)) return null;
  const isTall = _chatMode === FLOW_TYPE_MAP.REASON || LineNum > 1;
  const height = isTall ? 2 * LINE_PX : LINE_PX;
  const shown = _isResubscribe ? known.slice(-1) : known;
  const shift = _isResubscribe ? 0 : height * position;
  return (
    <div className="text-loading" style={{ height }} role="status">
      <div className="text-loading__roll" style={{ transform: `translateY(-${shift}px)` }}>
        {shown.map((phrase, at) => (
          <div
            key={at}
            className={`text-loading__phrase${isTall ? ' is-tall' : ''}`}
            style={{ height }}
            aria-hidden={at !== shown.length - 1 || undefined}
          >
            {phrase}
          </div>
        ))}
      </div>
    </div>
  );
}
