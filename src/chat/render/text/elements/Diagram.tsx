import mermaid from 'mermaid';
import { useEffect, useId, useState } from 'react';
import './Diagram.css';

/** Labels are other people's text: neither markup nor links of theirs may reach the page. */
mermaid.initialize({ securityLevel: 'strict', theme: 'neutral' });

const notDrawn = { source: '', svg: '', width: 0 };

/** The source shows until the diagram is drawn, and stays when that fails. */
export function Diagram({ source }: { source: string }) {
  const id = `diagram${useId().replace(/\W/g, '')}`;
  const [drawing, setDrawing] = useState(notDrawn);

  useEffect(() => {
    let isWanted = true;
    mermaid.render(id, source).then(
      ({ svg, width = 0 }) => {
        if (isWanted) setDrawing({ source, svg, width });
      },
      (error: unknown) => console.warn('Diagram not drawn:', error),
    );
    return () => {
      isWanted = false;
    };
  }, [id, source]);

  if (drawing.source !== source) {
    return (
      <pre className="orvex-code-style">
        <code>{source}</code>
      </pre>
    );
  }
  return (
    <div className="text-diagram">
      {/* Shrunk to the phone's width its words could not be read: it scrolls instead. */}
      <div style={{ width: drawing.width }} dangerouslySetInnerHTML={{ __html: drawing.svg }} />
    </div>
  );
}
