import { useTranslation } from 'react-i18next';

/** Tells of the contest for skills. */
export function MessagePublishSkillBanner() {
  const { t } = useTranslation();
  return (
    <p className="message-publish-skill-banner">
      <strong>{t('community_skill_contest_title')}</strong>
      <br />
      {t('community_skill_contest_desc')}
    </p>
  );
}
