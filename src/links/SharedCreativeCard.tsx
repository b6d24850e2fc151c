import { useTranslation } from 'react-i18next';
import type { ShareDetail } from '~/chat/share/sheets/creativeShareApi';
import { AvatarImage } from '~/ui/pictures/AvatarImage';
import './SharedCreativeCard.css';

interface SharedCreativeCardProps {
  /** Null when it can't be told any more; undefined while it loads. */
  creative: ShareDetail | null | undefined;
  /** Of the advisor who sent it. */
  avatarUrl?: string;
  name?: string;
}

/** What the advisor had sent before the client began to ask. */
export function SharedCreativeCard({ creative, avatarUrl, name }: SharedCreativeCardProps) {
  const { t } = useTranslation();
  return (
    <section className="shared-creative-card" aria-busy={creative === undefined}>
      <AvatarImage className="shared-creative-card__avatar" src={avatarUrl} name={name} isOutside />
      <div className="shared-creative-card__text">
        <h2>{creative === null ? t('sheet.failed') : creative?.creativeName}</h2>
        <p>{creative?.creativeDescription}</p>
      </div>
    </section>
  );
}
