import { useMemo } from 'react';
import { buildDataSearchFallback, buildDataSearchTexts } from './dataSearchQuestions';
import { ParamsMarquee } from './ParamsMarquee';

interface DataSearchMarqueeProps {
  args: unknown;
  isRunning: boolean;
  className: string;
}

/** The questions of a data search, one after the other while it runs. */
export function DataSearchMarquee({ args, isRunning, className }: DataSearchMarqueeProps) {
  const { texts, fallback } = useMemo(
    () => ({ texts: buildDataSearchTexts(args), fallback: buildDataSearchFallback(args) }),
    [args],
  );
  return <ParamsMarquee className={className} texts={texts} isActive={isRunning} fallbackText={fallback} />;
}
