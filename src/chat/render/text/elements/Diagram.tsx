export const Diagram = ({ source }: { source: string }) => (
  <pre className="orvex-code-style">
    <code>{source}</code>
  </pre>
);
