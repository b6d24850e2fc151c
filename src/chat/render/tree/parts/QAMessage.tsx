import { AnswerPart } from '~/chat/render/steps/AnswerPart';
import type { AnswerRendererProps } from '~/chat/render/tree/AnswerRenderer';
import './QAMessage.css';

interface QAMessageProps extends AnswerRendererProps {
  question?: string;
  answer?: string;
}

/** A question with its answer, quoted from elsewhere. */
export const QAMessage = ({ question, answer, ...view }: QAMessageProps) => (
  <blockquote className="answer-qa-message">
    <p className="answer-qa-message__question">{question}</p>
    <AnswerPart name="A2A.Markdown" {...view} text={answer} />
  </blockquote>
);
