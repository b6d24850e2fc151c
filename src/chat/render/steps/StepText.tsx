import type { QuestionInfo } from '~/chat/render/tree/AnswerRenderer';
import { translate } from '~/i18n/translate';
import { AnswerPart } from './AnswerPart';

interface StepTextProps {
  text?: string;
  _questionInfo?: QuestionInfo;
}

/** What a tool wrote, drawn like the text of an answer. */
export const StepText = ({ text, _questionInfo }: StepTextProps) => (
  <AnswerPart name="A2A.Markdown" text={text || translate('no_data')} _questionInfo={_questionInfo} />
);
