interface ChartFileProps {
  address: string;
  contextId: string;
}

/** A chart whose data lies in a file of the project. */
export const ChartFile = ({ address }: ChartFileProps) => <div data-mylink={address} />;

/** A chart that stands in the text. */
export const ChartOption = ({ definition }: { definition: string }) => (
  <div className="orvex-echarts-lazy-placeholder" title={definition} />
);
