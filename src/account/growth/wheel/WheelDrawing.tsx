import type { Ref } from 'react';
import { useTranslation } from 'react-i18next';
import type { GrowthWheelSlice } from '../growthRecords';
import './WheelDrawing.css';
import { assignWheelSliceTones, wheelSliceLabel } from './wheelSlices';

const RADIUS = 100;

/** A point on the edge, by degrees clockwise from the top. */
const pointAt = (degrees: number) => {
  const angle = (degrees * Math.PI) / 180;
  return `${(RADIUS * Math.sin(angle)).toFixed(2)} ${(-RADIUS * Math.cos(angle)).toFixed(2)}`;
};

interface WheelDrawingProps {
  slices: GrowthWheelSlice[];
  /** The element that turns. */
  ref: Ref<SVGSVGElement>;
}

/** The slices of the wheel, the middle of the first one at the top. */
export function WheelDrawing({ slices, ref }: WheelDrawingProps) {
  const { t } = useTranslation();
  const tones = assignWheelSliceTones(slices);
  const width = 360 / slices.length;
  const isLarge = width > 180 ? 1 : 0;
  return (
    <svg ref={ref} className="wheel-drawing" viewBox="-100 -100 200 200" aria-hidden>
      {slices.map((slice, position) => {
        const middle = position * width;
        const edge = `M0 0L${pointAt(middle - width / 2)}A100 100 0 ${isLarge} 1 ${pointAt(middle + width / 2)}Z`;
        return (
          <g key={slice.id} className={`is-tone-${tones[position]}`}>
            {slices.length > 1 ? <path d={edge} /> : <circle r={RADIUS} />}
            <text transform={`rotate(${middle}) translate(0 -72)`}>
              {wheelSliceLabel(slice, t)
                .split('\n')
                .map((line, row) => (
                  <tspan key={line} x={0} dy={row && 13}>
                    {line}
                  </tspan>
                ))}
            </text>
          </g>
        );
      })}
    </svg>
  );
}
