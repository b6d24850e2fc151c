import { useEffect, useState } from 'react';
import './ProgressBar.css';

const STEP_MS = 2000;
/** The first stretch of a long task, on which nothing happens for a while. */
const SLOW_LIMIT = 30;
const SLOW_STEP_MS = 7000;
const FULL_PAUSE_MS = 1000;

const between = (least: number, most: number) => least + Math.floor(Math.random() * (most - least + 1));

/** A step that looks like work: large at first, ever smaller towards the end. */
function nextPercent(value: number, limit: number): number {
  if (limit < 100) {
    if (value < 30) return Math.min(value + between(1, 2), 30);
    return value < 80 ? Math.min(value + between(1, 4), 80) : value;
  }
  if (value < 20) return value + between(6, 9);
  if (value < 40) return value + between(4, 7);
  if (value < 60) return value + between(2, 4);
  if (value < 80) return value + between(1, 3);
  if (value < 90) return value + between(1, 2);
  if (value <= 98) return value + 1;
  return value < 100 ? value + 0.1 : value;
}

interface ProgressBarProps {
  percent?: number;
  limit?: number;
  /** Goes on by itself between the reports. */
  autoPlay?: boolean;
  /** Called a moment after the bar is full. */
  onLoaded?: () => void;
}

/** Nobody knows how long an agent will take: the bar only grows, and is full when the agent says so. */
export function ProgressBar({ percent = 0, limit = 100, autoPlay = false, onLoaded }: ProgressBarProps) {
  const [value, setValue] = useState(percent);
  const isFull = percent === 100;
  const shown = isFull ? 100 : Math.max(value, percent);
  if (shown !== value) setValue(shown);

  useEffect(() => {
    if (isFull) return undefined;
    const step = () => setValue((current) => nextPercent(current, limit));
    step();
    if (!autoPlay) return undefined;
    const timer = setInterval(step, limit === SLOW_LIMIT ? SLOW_STEP_MS : STEP_MS);
    return () => clearInterval(timer);
  }, [isFull, limit, autoPlay]);

  useEffect(() => {
    if (!isFull || !onLoaded) return undefined;
    const timer = setTimeout(onLoaded, FULL_PAUSE_MS);
    return () => clearTimeout(timer);
  }, [isFull, onLoaded]);

  return (
    <div className="answer-progress-bar" role="progressbar" aria-valuenow={Math.floor(shown)}>
      <div className="answer-progress-bar__rest" style={{ width: `${Math.max(100 - shown, 0)}%` }} />
    </div>
  );
}
