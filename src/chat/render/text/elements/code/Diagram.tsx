import mermaid from 'mermaid';
import { type ReactNode, useEffect, useId, useState } from 'react';
import { CHART_PALETTE } from '~/ui/charts/chartPalette';
import './Diagram.css';

/** Labels are other people's text, whose markup may not reach the page. Their links open as all links of a text do. */
mermaid.initialize({
  securityLevel: 'strict',
  theme: 'neutral',
  // Boxes as narrow as their words: two or three of them fit a phone.
  flowchart: { minNodeWidth: 24, wrappingWidth: 100, rankSpacing: 32, nodeSpacing: 32, padding: 8 },
  sequence: { width: 90, actorMargin: 32 },
  themeVariables: {
    ...Object.fromEntries(CHART_PALETTE.slice(0, 12).map((colour, index) => [`pie${index + 1}`, colour])),
    pieOpacity: '1',
    pieStrokeColor: '#fff',
    pieOuterStrokeColor: '#fff',
    pieSectionTextColor: '#fff',
    xyChart: { plotColorPalette: CHART_PALETTE.join(', ') },
  },
});

/** Seen as a whole, they say enough on a phone. */
const PICTURES = ['pie', 'xychart', 'radar', 'quadrantChart', 'treemap', 'venn'];

/** Words that are smaller can't be read. */
const SMALLEST_SCALE = 0.7;

/** As wide as the view, unless that makes it too small: then it keeps its size, and scrolls. */
const widestOf = (width: number) => `max(100%, min(${width}px, (${width * SMALLEST_SCALE}px - 100%) * 9999))`;

const notDrawn = { source: '', svg: '', width: 0, isPicture: false };

interface DiagramProps {
  source: string;
  /** Shows until the diagram is drawn, and stays when that fails. */
  code: ReactNode;
  /** While the answer goes on the code shows, in as much room as the diagram will take: nothing moves at the end. */
  isCovered: boolean;
}

export function Diagram({ source, code, isCovered }: DiagramProps) {
  const id = `diagram${useId().replace(/\W/g, '')}`;
  const [drawing, setDrawing] = useState(notDrawn);

  useEffect(() => {
    let isWanted = true;
    mermaid.render(id, source).then(
      ({ svg, width, diagramType }) => {
        if (isWanted) setDrawing({ source, svg, width, isPicture: PICTURES.includes(diagramType) });
      },
      (error: unknown) => console.warn('Diagram not drawn:', error),
    );
    return () => {
      isWanted = false;
    };
  }, [id, source]);

  if (drawing.source !== source) return code;
  return (
    <div className="text-diagram-place">
      <div className="text-diagram" inert={isCovered}>
        <div className="text-diagram__view">
          <div
            style={{ width: drawing.width, maxWidth: drawing.isPicture ? '100%' : widestOf(drawing.width) }}
            dangerouslySetInnerHTML={{ __html: drawing.svg }}
          />
        </div>
      </div>
      {isCovered && <div className="text-diagram-place__code">{code}</div>}
    </div>
  );
}
