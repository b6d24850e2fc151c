import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { Card } from '~/ui/cards/Card';
import { ListRow } from '~/ui/controls/ListRow';
import { Tabs } from '~/ui/controls/Tabs';
import './AssetsChatGuide.css';
import { ASSETS_AI_GUIDES } from './embeddedSources';

interface AssetsChatGuideProps {
  source: keyof typeof ASSETS_AI_GUIDES;
  /** Puts a question into the message box. */
  onPrompt: (question: string) => void;
}

/** Introduces an expert by questions that one could ask. */
export function AssetsChatGuide({ source, onPrompt }: AssetsChatGuideProps) {
  const { t } = useTranslation();
  const { expert, subjects } = ASSETS_AI_GUIDES[source];
  const [subject, setSubject] = useState(subjects[0]);
  const key = `assetsAiGuideExpert${expert}`;
  return (
    <section className="assets-chat-guide" aria-label={t('assetsAiGuideIntroTitle')}>
      <Card className="assets-chat-guide__expert">
        <p className="assets-chat-guide__eyebrow">{t('assetsAiGuideEyebrow')}</p>
        <h2>{t(`${key}Name`)}</h2>
        <p className="assets-chat-guide__slogan">{t(`${key}Slogan`)}</p>
        <p>{t(`${key}Description`)}</p>
      </Card>
      <h3>{t('assetsAiGuideIntroTitle')}</h3>
      <p>{t('assetsAiGuideIntroDescription')}</p>
      <Tabs
        label={t('assetsAiGuideRouteLabel')}
        tabs={subjects.map((name) => ({ id: name, label: t(`${key}${name}Title`) }))}
        chosen={subject}
        onChoose={setSubject}
      />
      <p className="assets-chat-guide__hint">{t(`${key}${subject}Description`)}</p>
      <h3>{t('assetsAiGuideTryAskingTitle')}</h3>
      {['Prompt1', 'Prompt2'].map((prompt) => (
        <ListRow
          key={prompt}
          title={t(`${key}${subject}${prompt}Title`)}
          onClick={() => onPrompt(t(`${key}${subject}${prompt}`))}
        />
      ))}
    </section>
  );
}
