import { memo, useEffect, useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import type { QuestionInfo } from '~/chat/render/tree/AnswerRenderer';
import { whenNear } from '~/ui/whenNear';
import './ChartFigureBlock.css';
import { FigurePlot } from './figure/FigurePlot';
import { usePlotSize } from './figure/plotSize';
import { useChartFigure } from './figure/useChartFigure';

/** In pixels: enough for the library to arrive before the reader does. */
const MARGIN = 300;

interface ChartFigureBlockProps {
  /** The chart's file, or the picture beside it. */
  url?: string;
  resultUrl?: string;
  title?: string;
  /** "artifact" in the panels of steps; inline otherwise. */
  displayMode?: string;
  /** The conversation whose project holds the file. */
  itemContextId?: string;
  _questionInfo?: QuestionInfo;
}

const sourceOf = ({ url, resultUrl }: ChartFigureBlockProps) => url || resultUrl || '';

/** A chart from a file of the project, to be turned and zoomed. Nothing loads before it comes near the screen. */
export const ChartFigureBlock = memo(
  function ChartFigureBlock(props: ChartFigureBlockProps) {
    const { title, displayMode, itemContextId, _questionInfo } = props;
    const { t } = useTranslation();
    const box = useRef<HTMLDivElement>(null);
    const [isNear, setNear] = useState(false);
    useEffect(() => whenNear(box.current, MARGIN, () => setNear(true)), []);

    const isArtifact = displayMode === 'artifact';
    const size = usePlotSize(isArtifact);
    const source = sourceOf(props);
    const { state, fail } = useChartFigure(
      isNear ? source : '',
      itemContextId || _questionInfo?.itemContextId || '',
    );

    if (isNear && !source) return <div className="RemoteImage empty">{t('no_chart_data')}</div>;
    if (state.status === 'failed') {
      return (
        <div className="RemoteImage error" role="alert">
          <span className="error-icon">!</span>
          {state.text}
        </div>
      );
    }
    if (state.status === 'loading') {
      return (
        <div ref={box} className="RemoteImage loading" style={{ minHeight: size.minHeight }}>
          {t('remote_file_loading')}
        </div>
      );
    }
    return (
      <div className="RemoteImage">
        {title && <div className="image-title">{title}</div>}
        <div className="plot-container">
          <FigurePlot
            figure={state.figure}
            library={state.library}
            size={size}
            isArtifact={isArtifact}
            onFailure={(text) => fail(text || t('figure.drawingFailed'))}
          />
        </div>
      </div>
    );
  },
  // A chart that stands isn't loaded again because its conversation has got another id.
  (before, after) =>
    sourceOf(before) === sourceOf(after) &&
    before.title === after.title &&
    before.displayMode === after.displayMode,
);
