/*
 * Shows an expert's card and below it the questions one could ask, grouped under tabs when the
 * guide has categories and as one plain list when it has none. The id of the tapped tab is the
 * only state; the category and its questions are worked out from it on each render. A tapped
 * question goes to onPrompt and no further, so sending stays with the caller.
 */
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { Card } from '~/ui/cards/Card';
import { ListRow } from '~/ui/controls/ListRow';
import { Tabs } from '~/ui/controls/Tabs';
import { Icon } from '~/ui/icons/Icon';
import './AssetsChatGuide.css';
import type { ExpertGuide } from './expertGuide';

interface AssetsChatGuideProps {
  guide: ExpertGuide;
  /** Puts a question into the message box. */
  onPrompt: (question: string) => void;
}

/** Introduces an expert by questions that one could ask. */
export function AssetsChatGuide({ guide, onPrompt }: AssetsChatGuideProps) {
  const { t } = useTranslation();
  const { title, slogan, description, categories } = guide;
  const [chosen, setChosen] = useState('');
  // The first category stands in whenever no id matches the kept one: before any tap, and after a
  // change of guide. With no categories the result is undefined, which hides the tabs.
  const category = categories.find(({ id }) => id === chosen) ?? categories[0];
  // The guide's own prompts count only without a category. One whose list is empty shows no
  // questions, since ?? passes over only null and undefined.
  const prompts = category?.prompts ?? guide.prompts;
  return (
    <section className="assets-chat-guide" aria-label={t('assetsAiGuideIntroTitle')}>
      <Card className="assets-chat-guide__expert">
        <p className="assets-chat-guide__eyebrow">{t('assetsAiGuideEyebrow')}</p>
        <h2>{title}</h2>
        <p className="assets-chat-guide__slogan">{slogan}</p>
        <p>{description}</p>
      </Card>
      {category && (
        <>
          <h3>{t('assetsAiGuideIntroTitle')}</h3>
          <p>{t('assetsAiGuideIntroDescription')}</p>
          <Tabs
            label={t('assetsAiGuideRouteLabel')}
            tabs={categories.map(({ id, title: label }) => ({ id, label }))}
            chosen={category.id}
            onChoose={setChosen}
            className="assets-chat-guide__subjects"
          />
          <p className="assets-chat-guide__hint">{category.description}</p>
        </>
      )}
      {prompts.length > 0 && <h3>{t('assetsAiGuideTryAskingTitle')}</h3>}
      {prompts.map(({ id, title: question, prompt }) => (
        <ListRow
          key={id}
          title={question}
          description={prompt}
          value={<Icon name="next" size={16} />}
          className="assets-chat-guide__prompt"
          onClick={() => onPrompt(prompt)}
        />
      ))}
    </section>
  );
}
