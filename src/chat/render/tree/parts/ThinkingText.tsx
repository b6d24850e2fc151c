import './ThinkingText.css';

/** What the agent thinks aloud. */
export function ThinkingText({ text = '' }: { text?: string | string[] }) {
  return <p className="thinking-text">{Array.isArray(text) ? text.join('') : text}</p>;
}
