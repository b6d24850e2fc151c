import { useEffect, useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { whenNear } from '~/ui/whenNear';
import { type ChartOption, partOf } from './ChartOption';
import { CHART_KINDS, DEFAULT_THEME, type EChartsType, init } from './chartLibrary';
import { readByFinger } from './readByFinger';
import './OptionChart.css';

type ChartEvents = Record<string, (event: unknown) => void>;

export interface OptionChartProps {
  option: ChartOption;
  /** In pixels; the width is the container's. */
  height?: number;
  /** Name of a registered theme. */
  theme?: string;
  loading?: boolean;
  onEvents?: ChartEvents;
  /** A new option replaces the last one instead of adding to it. */
  notMerge?: boolean;
  /** A new option waits for the next frame. */
  lazyUpdate?: boolean;
  /** Its colours are chosen for white paper, in the dark theme too. Others wear the reader's. */
  isOnPaper?: boolean;
  onChartReady?: (chart: EChartsType) => void;
}

/** In pixels; a chart takes a moment to be drawn, and a long conversation has many. */
const MARGIN = 300;
const noEvents: ChartEvents = {};

/** Among several series the others are still worth a look. */
const isKnownKind = ({ series }: ChartOption) =>
  [series].flat().some((one) => CHART_KINDS.has(String(partOf(one).type)));

function DrawnChart({
  option,
  height = 300,
  theme = DEFAULT_THEME,
  loading = false,
  onEvents = noEvents,
  notMerge = false,
  lazyUpdate = false,
  isOnPaper = false,
  onChartReady,
}: OptionChartProps) {
  const element = useRef<HTMLDivElement>(null);
  const [chart, setChart] = useState<EChartsType>();
  const onReady = useRef(onChartReady);

  useEffect(() => {
    // It is drawn before the reader gets to it; only its frames would reach him.
    chart?.setOption({ animation: false, ...option }, { notMerge, lazyUpdate });
  }, [chart, option, notMerge, lazyUpdate]);

  useEffect(() => {
    if (loading) chart?.showLoading();
    else chart?.hideLoading();
  }, [chart, loading]);

  useEffect(() => {
    for (const name in onEvents) chart?.on(name, onEvents[name]);
    return () => {
      for (const name in onEvents) chart?.off(name, onEvents[name]);
    };
  }, [chart, onEvents]);

  // Comes last, so that the others have let go of the chart when it is disposed of.
  useEffect(() => {
    const place = element.current;
    if (!place) return undefined;
    let created: EChartsType | undefined;
    const observer = new ResizeObserver(() => {
      if (created?.getWidth() !== place.clientWidth || created.getHeight() !== place.clientHeight)
        created?.resize();
    });
    const stopReading = readByFinger(place);
    const forget = whenNear(place, MARGIN, () => {
      created = init(place, theme);
      observer.observe(place);
      setChart(created);
      onReady.current?.(created);
    });
    return () => {
      forget();
      stopReading();
      observer.disconnect();
      created?.dispose();
      setChart(undefined);
    };
  }, [theme]);

  return (
    <div
      ref={element}
      className={`orvex-option-chart${isOnPaper ? ' is-on-paper' : ''}`}
      style={{ height }}
    />
  );
}

/** A chart of the option as it is given. One of a kind that isn't drawn here says so in its place. */
export function OptionChart(props: OptionChartProps) {
  const { t } = useTranslation();
  if (isKnownKind(props.option)) return <DrawnChart {...props} />;
  return (
    <p className="orvex-option-chart is-unknown" style={{ height: props.height ?? 300 }}>
      {t('figure.unknownKind')}
    </p>
  );
}
