import mermaid from 'mermaid';
import { useEffect, useId, useState } from 'react';
import { CHART_PALETTE } from '~/ui/charts/chartPalette';
import { CodeSheet } from './CodeSheet';
import './Diagram.css';

/** Labels are other people's text: neither markup nor links of theirs may reach the page. */
mermaid.initialize({
  securityLevel: 'strict',
  theme: 'neutral',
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

const notDrawn = { source: '', svg: '', width: 0, isPicture: false };

/** The source shows until the diagram is drawn, and stays when that fails. */
export function Diagram({ source }: { source: string }) {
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

  if (drawing.source !== source) {
    return (
      <CodeSheet className="orvex-code-style">
        <code>{source}</code>
      </CodeSheet>
    );
  }
  return (
    <div className={`text-diagram${drawing.isPicture ? ' is-picture' : ''}`}>
      <div className="text-diagram__view">
        <div style={{ width: drawing.width }} dangerouslySetInnerHTML={{ __html: drawing.svg }} />
      </div>
    </div>
  );
}
