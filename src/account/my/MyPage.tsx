/*
 * Puts together the user's own page: the profile card, a card of shortcut tiles, a card of account
 * rows and the editor for name and picture. Tiles and rows come from menuEntries and are drawn
 * with the same helper for their icons. Taps on them and on the card's links go through one
 * function that opens the path. The page is keyed by its owner, so a change of user throws away
 * all state below it, an open editor included.
 */
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useOpenPage } from '~/app/host/navigation/useOpenPage';
import { useStepBack } from '~/app/host/navigation/useStepBack';
import { useOwnerKey } from '~/app/net/useOwnerKey';
import { useUnreadNotice } from '~/tasks/data/useUnreadNotice';
import { Card } from '~/ui/cards/Card';
import { ListRow } from '~/ui/controls/ListRow';
import { useRouteAppHeader } from '~/ui/header/useRouteAppHeader';
import { AccountType, useAccountType } from '../service/accountType';
import { useUserProfile } from '../service/useUserProfile';
import { ChevronRightIcon } from './ChevronRightIcon';
import { ACCOUNT_ROWS, type MenuEntry, SHORTCUT_TILES } from './menuEntries';
import { ProfileCard } from './ProfileCard';
import { ProfileEditor } from './ProfileEditor';
import './MyPage.css';

/**
 * The label gives screen readers what others see as a mere dot.
 */
const UnreadDot = () => <span className="my-page__dot" role="img" aria-label="有未读通知" />;

/** All of it belongs to one user: another one begins with a page of their own. */
function OwnPage() {
  const { t } = useTranslation();
  const { openPage } = useOpenPage();
  const profile = useUserProfile();
  const hasUnread = useUnreadNotice();
  // Enterprise accounts don't get the "topup" row; the tiles are the same for everybody.
  const isEnterprise = useAccountType() === AccountType.ENTERPRISE;
  // Set by the card and cleared by the editor, which tells when it is done.
  const [isEditing, setEditing] = useState(false);
  useRouteAppHeader({
    title: t('MyPageTitle'),
    onBack: useStepBack(),
    backgroundColor: 'var(--orvex-surface)',
    nativeMode: 'title',
  });

  const open = (path: string) => openPage(path, { independent: true });
  // The dot needs both: an entry that tells of unread results, and a notice that is unread.
  const pictureOf = ({ icon, tellsUnread }: MenuEntry) => (
    <span className="my-page__icon">
      {icon}
      {tellsUnread && hasUnread && <UnreadDot />}
    </span>
  );
  // The editor is rendered even while closed, as it keeps its sheet until that is out of sight.
  return (
    <div className="my-page">
      <ProfileCard profile={profile} onEdit={() => setEditing(true)} onOpen={open} />
      <Card className="my-page__tiles">
        {SHORTCUT_TILES.map((tile) => (
          <button key={tile.id} type="button" onClick={() => open(tile.path)}>
            {pictureOf(tile)}
            {t(tile.titleKey)}
          </button>
        ))}
      </Card>
      <Card className="my-page__rows">
        {ACCOUNT_ROWS.filter(({ id }) => id !== 'topup' || !isEnterprise).map((row) => (
          <ListRow
            key={row.id}
            picture={pictureOf(row)}
            title={t(row.titleKey)}
            value={<ChevronRightIcon />}
            onClick={() => open(row.path)}
          />
        ))}
      </Card>
      <ProfileEditor isOpen={isEditing} profile={profile} onClose={() => setEditing(false)} />
    </div>
  );
}

/** Where the user finds what is theirs. */
export const MyPage = () => <OwnPage key={useOwnerKey()} />;
