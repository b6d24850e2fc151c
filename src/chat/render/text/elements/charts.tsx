/*
 * Draws the charts of an answer, from a data file or from a definition written in the text. Both
 * ways end in `ChartPlace`, which shows a placeholder while the drawing code loads and keeps an
 * error within the chart's own place.
 */
import { type ReactNode, Suspense, use, useMemo } from 'react';
import { chartJsonUrl } from '~/app/net/projectFileUrl';
import { AnswerErrorBoundary } from '~/chat/render/tree/AnswerErrorBoundary';
import { lazyComponent } from '~/ui/lazyComponent';
import { TextScopeContext } from './TextScope';
import '../EnhancedText.css';

const ChartFigureBlock = lazyComponent(() =>
  import('~/chat/render/charts/ChartFigureBlock').then((m) => m.ChartFigureBlock),
);
const ChartOptionView = lazyComponent(() =>
  import('~/chat/render/charts/ChartOptionView').then((m) => m.ChartOptionView),
);

const placeholder = <div className="orvex-echarts-lazy-placeholder" />;

const ChartPlace = ({ children }: { children: ReactNode }) => (
  <AnswerErrorBoundary>
    <Suspense fallback={placeholder}>{children}</Suspense>
  </AnswerErrorBoundary>
);

interface ChartFileProps {
  address: string;
  contextId: string;
}

/** A chart whose data lies in a file of the project. */
export function ChartFile({ address, contextId }: ChartFileProps) {
  // Serves as the key too: a changed address mounts a new block instead of passing new data to the
  // old one.
  const url = chartJsonUrl(address, contextId);
  return (
    <ChartPlace>
      <ChartFigureBlock key={url} url={url} itemContextId={contextId} />
    </ChartPlace>
  );
}

/**
 * Gives null for text that isn't JSON. The cast checks nothing, so valid JSON such as `5` passes
 * through as it is.
 */
function parseOption(definition: string): Record<string, unknown> | null {
  try {
    return JSON.parse(definition) as Record<string, unknown>;
  } catch (error) {
    console.error('Failed to parse echarts options:', error);
    return null;
  }
}

function DrawnOption({ definition }: { definition: string }) {
  // Keeps the same option object between redraws until the definition changes. For null, nothing
  // is drawn.
  const option = useMemo(() => parseOption(definition), [definition]);
  return option && <ChartOptionView option={option} />;
}

/** A chart that stands in the text. As long as the text grows its definition may be cut short; its place is kept. */
export const ChartInText = ({ definition }: { definition: string }) =>
  use(TextScopeContext).isDone ? (
    <ChartPlace>
      <DrawnOption definition={definition} />
    </ChartPlace>
  ) : (
    placeholder
  );
