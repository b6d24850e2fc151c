/*
 * Shows the user's portrait, name and points, with ways to the editor, the points page and the
 * client service. It holds no state: the profile comes from the parent, the points from a hook,
 * and taps go back up through the two callbacks.
 */
import { useTranslation } from 'react-i18next';
import { useAppLanguage } from '~/i18n/useAppLanguage';
import { Card } from '~/ui/cards/Card';
import { AvatarImage } from '~/ui/pictures/AvatarImage';
import { EditPencil } from '../profile/EditPencil';
import type { UserProfile } from '../service/userProfileCache';
import { ChevronRightIcon } from './ChevronRightIcon';
import { usePointsText } from './usePointsText';
import './ProfileCard.css';

interface ProfileCardProps {
  /**
   * An empty displayName is shown as not signed in; an empty name leaves the other buttons working
   * as before.
   */
  profile: UserProfile;
  onEdit: () => void;
  /**
   * Gets a path within the app, which may carry a query.
   */
  onOpen: (path: string) => void;
}

/** Who is signed in, with what, and the way to the user's clients. */
export function ProfileCard({ profile: { displayName, avatarUrl }, onEdit, onOpen }: ProfileCardProps) {
  const { t } = useTranslation();
  // Chooses the fallback character for the portrait: "N" in English, "张" in any other language.
  const isEnglish = useAppLanguage() === 'en-US';
  const points = usePointsText();
  // The portrait is keyed by its address, so a new picture starts with a fresh AvatarImage and
  // nothing remains of the former one's state. Its name is trimmed and in capitals, while the
  // heading shows it as it was typed.
  return (
    <Card className="my-profile-card">
      <div className="my-profile-card__person">
        {/* It takes taps for the whole row. */}
        <button
          type="button"
          className="my-profile-card__edit"
          aria-label={t('MyAccountEditProfileTitle')}
          onClick={onEdit}
        >
          <span className="my-profile-card__portrait">
            <AvatarImage
              key={avatarUrl}
              src={avatarUrl}
              name={displayName.trim().toUpperCase()}
              fallbackChar={isEnglish ? 'N' : '张'}
              className="my-profile-card__avatar"
            />
            <span className="my-profile-card__pencil">
              <EditPencil />
            </span>
          </span>
        </button>
        <div className="my-profile-card__words">
          <h1 className="my-profile-card__name">{displayName || t('MyPageNotSignedIn')}</h1>
          <button
            type="button"
            className="my-profile-card__balance"
            onClick={() => onOpen('/personalCenter/point')}
          >
            {t('MyPagePointsBalance')}
            <strong>{points}</strong>
            <ChevronRightIcon />
          </button>
        </div>
      </div>
      <button
        type="button"
        className="my-profile-card__service"
        onClick={() => onOpen('/link?orvexMenuShortcut=1')}
      >
        <span>{t('MyPageLinkServiceDescription')}</span>
        <strong>
          {t('MyPageEnterService')}
          <ChevronRightIcon />
        </strong>
      </button>
    </Card>
  );
}
