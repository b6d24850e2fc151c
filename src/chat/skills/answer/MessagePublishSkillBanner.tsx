/*
 * Shows a banner with two buttons unless the shared flag is set, in which case it renders nothing.
 * Either button runs the handler its caller passed, and a passed handler replaces the built-in one
 * rather than running beside it. Without handlers, one button goes to the skill square and the
 * other shows a toast for two seconds.
 */
import { useTranslation } from 'react-i18next';
import { useNavigate } from 'react-router';
import { Button } from '~/ui/controls/Button';
import { showToast } from '~/ui/showToast';
import './MessagePublishSkillBanner.css';

interface MessagePublishSkillBannerProps {
  /** Leads to the square of skills by default. */
  onLearnMore?: () => void;
  /** Says by default that it will come. */
  onClick?: () => void;
  /** The skill is somebody else's. */
  _isShareFlag?: boolean;
}

/** Tells of the contest for skills. */
export function MessagePublishSkillBanner({
  onLearnMore,
  onClick,
  _isShareFlag,
}: MessagePublishSkillBannerProps) {
  const { t } = useTranslation();
  const navigate = useNavigate();
  const learnMore = () => void navigate('/skillSquare');
  const announce = () => void showToast(t('publish_skill_coming_soon'), { duration: 2000 });
  // Stands below the hooks because React needs the same hooks in the same order on each render,
  // even if the flag changes between two of them.
  if (_isShareFlag) return null;
  return (
    <div className="message-publish-skill-banner">
      <div className="message-publish-skill-banner__left">
        <span className="message-publish-skill-banner__fire" aria-hidden="true">
          🔥
        </span>
        <div className="message-publish-skill-banner__text">
          <strong className="message-publish-skill-banner__title">
            {t('community_skill_contest_title')}
          </strong>
          <span className="message-publish-skill-banner__desc">{t('community_skill_contest_desc')}</span>
        </div>
      </div>
      <div className="message-publish-skill-banner__actions">
        <Button isSmall onClick={onLearnMore ?? learnMore}>
          {t('learn_more')}
        </Button>
        <Button isSmall kind="filled" onClick={onClick ?? announce}>
          {t('publish_to_community')}
        </Button>
      </div>
    </div>
  );
}
