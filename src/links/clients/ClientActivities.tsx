/*
 * Lists one client's activities page by page and lets the advisor open them or delete visits.
 * `usePages` holds the feed; beside it the component remembers which versions were deleted here
 * and filters them out of what it draws. A deletion goes through confirmation, request and then a
 * refresh of the feed, and a refusal that comes with words refreshes it too.
 */
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useOpenPage } from '~/app/host/navigation/useOpenPage';
import { refusalWords } from '~/app/net/refusalWords';
import { confirm } from '~/ui/confirm';
import { PagesEnd } from '~/ui/load/PagesEnd';
import { usePages } from '~/ui/load/usePages';
import { showToast } from '~/ui/showToast';
import { useBusyAction } from '~/ui/useBusyAction';
import { useToday } from '~/ui/useToday';
import type { LinkClient } from '../linkClientApi';
import { ActivityRow } from './ActivityRow';
import './ClientActivities.css';
import {
  type ActivityCursor,
  type CustomerActivity,
  deleteVisitActivity,
  listCustomerActivities,
} from './customerActivityApi';
import { activityPath, openCustomerActivity } from './openCustomerActivity';

const AHEAD_PX = 160;

/**
 * Asked before the request goes out; the text tells the advisor that the totals of the share don't
 * change.
 */
const askToDelete = () =>
  confirm({
    title: '删除访问记录',
    content: '仅删除该客户本次访问记录，不影响分享总统计。',
    confirmText: '删除',
    cancelText: '取消',
    isDangerous: true,
  });

/** A client who comes back makes a new version of his visit. */
const versionOf = ({ activityId, activityVersion }: CustomerActivity) => `${activityId} ${activityVersion}`;

/** What a client looked at and asked, the latest first. */
export function ClientActivities({ client }: { client: LinkClient }) {
  const { t } = useTranslation();
  useToday();
  const { openPage } = useOpenPage();
  const { consultationRelationshipId: relationshipId } = client;
  // The relationship is part of the key, so the pages of one client don't mix with those of
  // another. A client whose relationship ID is "" or "0" makes the load fail before any request.
  const feed = usePages<CustomerActivity, { page: number; cursor: ActivityCursor }>({
    key: `activities ${relationshipId}`,
    // The first call has no `next`, so it asks for page 1 and leaves the cursor to its default of
    // zero counts. The cursor of each reply must go back with the next page: page 1 with `hasMore`
    // gives `{ page: 2, cursor }`, and without it `undefined` ends the list.
    load: async (next) => {
      const page = next?.page ?? 1;
      const { items, cursor, hasMore } = await listCustomerActivities(relationshipId, page, next?.cursor);
      return { items, next: hasMore ? { page: page + 1, cursor } : undefined };
    },
    idOf: ({ activityId }) => activityId,
    aheadPx: AHEAD_PX,
  });
  // Versions, not activity IDs: after "1 v2" is deleted, the same visit coming back as "1 v3" must
  // show again.
  const [deleted, setDeleted] = useState<readonly string[]>([]);
  const { run } = useBusyAction();
  const remove = (activity: CustomerActivity) =>
    void run('delete', () => deleteVisitActivity(relationshipId, activity), {
      confirm: askToDelete,
      // Hiding the version first takes the row away at once, without waiting for the refreshed
      // pages.
      onSuccess: () => {
        setDeleted([...deleted, versionOf(activity)]);
        feed.refresh();
      },
      // Without words of refusal the general text is shown and the list stays as it is, so the
      // advisor can simply try again.
      onError: (error) => {
        console.error('Visit could not be deleted', error);
        const refusal = refusalWords(error);
        void showToast(refusal || t('deleteFail'));
        // The client has come back meanwhile: with the present version the next attempt succeeds.
        if (refusal) feed.refresh();
      },
    });
  // Undefined until the feed has data; then no rows are drawn and `PagesEnd` speaks for the state
  // of the feed.
  const activities = feed.data?.filter((one) => !deleted.includes(versionOf(one)));
  return (
    <>
      <ul className="orvex-link-conversations__list">
        {activities?.map((activity) => (
          <li key={activity.activityId}>
            <ActivityRow
              activity={activity}
              isOpenable={activityPath(activity, client) !== undefined}
              onOpen={() => openCustomerActivity(activity, client, openPage)}
              onDelete={() => remove(activity)}
            />
          </li>
        ))}
      </ul>
      <PagesEnd
        of={feed}
        failed={t('linkClientsLoadFailed')}
        retryLabel={t('linkMarketRetry')}
        empty={t('linkClientsConversationsEmpty')}
      />
    </>
  );
}
