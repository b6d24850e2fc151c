import type { QuestionInfo } from '~/chat/render/tree/AnswerRenderer';
import './answerActions.css';

interface RecommendQuestionsProps {
  questions?: string[];
  onQuestion?: (question: string) => void;
  _questionInfo?: QuestionInfo;
}

/** What one might ask next, where one can ask. */
export function RecommendQuestions({ questions = [], onQuestion, _questionInfo }: RecommendQuestionsProps) {
  if (!onQuestion || !questions.length || _questionInfo?.isLastQuestion === false) return null;
  return (
    <div className="a2a-suggest-content-box">
      {questions.map((question) => (
        <button type="button" key={question} onClick={() => onQuestion(question)}>
          {question}
        </button>
      ))}
    </div>
  );
}
