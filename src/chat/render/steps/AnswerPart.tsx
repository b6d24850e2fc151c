import type { ComponentType } from 'react';
import { a2aComponentRegistry } from '~/chat/render/tree/answerRegistry';
import type { QuestionInfo } from '~/chat/render/tree/AnswerRenderer';

interface AnswerPartProps {
  /** Under which an answer component is registered. */
  name: string;
  _questionInfo?: QuestionInfo;
  [property: string]: unknown;
}

/** An answer component inside a step, such as its text. */
export function AnswerPart({ name, ...properties }: AnswerPartProps) {
  const Renderer = a2aComponentRegistry[name] as ComponentType<object> | undefined;
  return Renderer ? <Renderer {...properties} /> : null;
}
