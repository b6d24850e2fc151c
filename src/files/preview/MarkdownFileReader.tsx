import { AnswerPart } from '~/chat/render/steps/AnswerPart';

/** A markdown file, drawn as answers are. */
export const MarkdownFileReader = ({ text }: { text: string }) => (
  <div className="orvex-files__markdown">
    <AnswerPart name="A2A.Markdown" text={text} />
  </div>
);
