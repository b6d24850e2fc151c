/*
 * Draws one activity as a list row and leaves opening and deleting to its parent's callbacks.
 * Whether it is a visit decides the icon, its label and the description: reading time for a visit,
 * the last question for anything else. A visit that carries what a deletion needs is also wrapped
 * in a swipe action.
 */
import { useTranslation } from 'react-i18next';
import { ListRow } from '~/ui/controls/ListRow';
import { SwipeRow } from '~/ui/controls/SwipeRow';
import { iconPaths } from '~/ui/icons/iconPaths';
import { LineIcon } from '~/ui/icons/LineIcon';
import { type CustomerActivity, isVisit } from './customerActivityApi';
import { formatLinkActivityTime } from './formatLinkActivityTime';

const BUBBLE = 'M12 4a8 8 0 1 0 4.6 14.6L21 20l-1.4-4.4A8 8 0 0 0 12 4Z';

interface ActivityRowProps {
  activity: CustomerActivity;
  /** There is something to see behind it. */
  isOpenable: boolean;
  onOpen: () => void;
  onDelete: () => void;
}

/** One thing that a client did; a visit can be swiped away. */
export function ActivityRow({ activity, isOpenable, onOpen, onDelete }: ActivityRowProps) {
  const { t } = useTranslation();
  // The dashes stand in for a missing number of minutes; a real 0 stays 0.
  const { title, lastQuestion, readMinutes = '--', shareContent, updateTimeMills } = activity;
  const isVisited = isVisit(activity);
  // Expired is said on an explicit `false` alone, since `available` is undefined when the service
  // doesn't tell. With no minutes and `available: false`, both parts remain and are joined by a
  // dot; otherwise `filter(Boolean)` drops the second.
  const visit = [
    t('linkClientsReadMinutes', { minutes: readMinutes }),
    shareContent.available === false && t('linkClientsContentExpired'),
  ];
  const row = (
    <ListRow
      className={isVisited ? 'orvex-link-conversations__visit' : undefined}
      picture={
        <LineIcon
          path={isVisited ? iconPaths.file : BUBBLE}
          role="img"
          aria-hidden={undefined}
          aria-label={t(isVisited ? 'linkClientsVisitTag' : 'linkClientsConversationTag')}
        />
      }
      title={title || t('linkClientsUntitledConversation')}
      description={isVisited ? visit.filter(Boolean).join(' · ') : lastQuestion}
      value={formatLinkActivityTime(updateTimeMills)}
      aria-disabled={!isOpenable}
      onClick={onOpen}
    />
  );
  // Both fields are "" when the service sent none, and `deleteVisitActivity` throws without them,
  // so such a visit gets no swipe.
  const canDelete = isVisited && activity.creativeId && activity.activityVersion;
  return canDelete ? (
    <SwipeRow label={t('delete')} onAction={onDelete}>
      {row}
    </SwipeRow>
  ) : (
    row
  );
}
