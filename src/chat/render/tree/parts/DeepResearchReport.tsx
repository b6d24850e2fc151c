import { AnswerPart } from '~/chat/render/steps/AnswerPart';
import type { AnswerRendererProps } from '~/chat/render/tree/AnswerRenderer';
import { AnswerFileList } from '~/files/viewers/AnswerFileList';
import './DeepResearchReport.css';

interface ResearchResult {
  title?: string;
  /** Markdown. */
  summary?: string;
  files?: { url: string; name?: string }[];
}

/** What came out of each task of a deep research. */
export function DeepResearchReport({
  results = [],
  ...view
}: AnswerRendererProps & { results?: ResearchResult[] }) {
  return results.map(({ title, summary, files = [] }, position) => (
    <section key={position} className="research-result">
      <h4>{title}</h4>
      <AnswerPart name="A2A.Markdown" {...view} text={summary} />
      <AnswerFileList files={files.map(({ url, name = url }) => ({ url, name }))} {...view} />
    </section>
  ));
}
