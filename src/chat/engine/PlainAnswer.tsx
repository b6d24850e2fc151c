import { useTranslation } from 'react-i18next';
import type { AnswerViewProps } from './AnswerViewProps';

const textOf = (text: unknown) => (Array.isArray(text) ? text.join('') : String(text ?? ''));

/** The texts of an answer, without any of its other components. */
export function PlainAnswer({ state }: AnswerViewProps) {
  const { t } = useTranslation();
  const texts = (state.children ?? []).filter((node) => node.componentName === 'A2A.Markdown');
  if (texts.length === 0) return <p className="plain-answer plain-answer--waiting">{t('Thinking2')}</p>;
  return texts.map(({ id, properties }) => (
    <p key={id} className="plain-answer">
      {textOf(properties?.text)}
    </p>
  ));
}
