/*
 * Holds the entries of the user's page as plain data: the tiles of the first card and the rows of
 * the second. MyPage draws them in the order given here, translates the titles and opens the
 * paths. The icons are elements made once, when the module loads, and used again at each
 * rendering.
 */
import type { ReactNode } from 'react';
import { Icon, type IconName } from '~/ui/icons/Icon';
import { LineIcon } from '~/ui/icons/LineIcon';
import { AccountIconSet } from './AccountIconSet';

export interface MenuEntry {
  /**
   * The React key within its list, so it has to be unique there. MyPage also finds "topup" by it.
   */
  id: string;
  /**
   * A key and not a text, because the language is known only when the page is drawn.
   */
  titleKey: string;
  icon: ReactNode;
  /**
   * The tiles add orvexMenuShortcut to it, the rows don't.
   */
  path: string;
  /** Results that the user hasn't read wait behind it. */
  tellsUnread?: true;
}

/**
 * Has the same stroke width as drawing below and the default of GiftIcon, so that icons from all
 * three sources look equally heavy.
 */
const icon = (name: IconName) => <Icon name={name} strokeWidth="1.7" />;
const drawing = (path: string) => <LineIcon path={path} strokeWidth="1.7" />;

/** The screens behind them know by the address that they were opened from a shortcut. */
export const SHORTCUT_TILES: MenuEntry[] = [
  {
    id: '220',
    titleKey: 'MyMenuCustomerTitle',
    icon: drawing(
      'M5.5 8h13A1.5 1.5 0 0 1 20 9.5v8a1.5 1.5 0 0 1-1.5 1.5h-13A1.5 1.5 0 0 1 4 17.5v-8A1.5 1.5 0 0 1 5.5 8ZM9 8V5.5h6V8M4 12.5c5 2.2 11 2.2 16 0M12 12.5v2.5',
    ),
    path: '/link?orvexMenuShortcut=1',
  },
  {
    id: '232',
    titleKey: 'MyMenuTasksTitle',
    icon: icon('clock'),
    path: '/scheduledTasks?orvexMenuShortcut=1',
    tellsUnread: true,
  },
  {
    id: 'experts',
    titleKey: 'MyMenuExpertsTitle',
    icon: drawing(
      'M9 8a3 3 0 1 0 6 0a3 3 0 1 0-6 0M6.5 19v-1.5a4 4 0 0 1 4-4h3a4 4 0 0 1 4 4V19M5.8 5.8a2.6 2.6 0 0 0 0 4.6M2.5 17v-.7A3.3 3.3 0 0 1 5 13M18.2 5.8a2.6 2.6 0 0 1 0 4.6M21.5 17v-.7A3.3 3.3 0 0 0 19 13',
    ),
    path: '/experts?orvexMenuShortcut=1',
  },
  {
    id: 'skills',
    titleKey: 'MyMenuSkillsTitle',
    icon: icon('skill'),
    path: '/skillSquare?orvexMenuShortcut=1',
  },
];

/**
 * "topup" is left out for enterprise accounts, so nothing may rely on a row's place. "points"
 * leads to the same page as the balance on the profile card.
 */
export const ACCOUNT_ROWS: MenuEntry[] = [
  {
    id: 'notifications',
    titleKey: 'MyPageNotifications',
    icon: icon('bell'),
    path: '/notify',
    tellsUnread: true,
  },
  {
    id: 'topup',
    titleKey: 'MyPageTopUp',
    icon: drawing(
      'M18 8V6a1.5 1.5 0 0 0-1.5-1.5H6A2 2 0 0 0 4 6.5M4 6.5A1.5 1.5 0 0 0 5.5 8h13A1.5 1.5 0 0 1 20 9.5v8a1.5 1.5 0 0 1-1.5 1.5h-12A2.5 2.5 0 0 1 4 16.5ZM16 13.5h.01',
    ),
    path: '/personalCenter/upgradePlan',
  },
  {
    id: 'growth',
    titleKey: 'MyPageGrowthPlan',
    icon: <AccountIconSet.GiftIcon />,
    path: '/growth-plan',
  },
  {
    id: 'points',
    titleKey: 'MyPageMyPoints',
    icon: drawing(
      'M4 7c0-1.7 3.6-3 8-3s8 1.3 8 3-3.6 3-8 3-8-1.3-8-3ZM4 7v5c0 1.7 3.6 3 8 3s8-1.3 8-3V7M4 12v5c0 1.7 3.6 3 8 3s8-1.3 8-3v-5',
    ),
    path: '/personalCenter/point',
  },
  {
    id: 'invite',
    titleKey: 'MyPageInviteFriends',
    icon: drawing('M6 8a4 4 0 1 0 8 0a4 4 0 1 0-8 0M3 20v-1a5 5 0 0 1 5-5h4a5 5 0 0 1 5 5v1M19 8v6M16 11h6'),
    path: '/personalCenter/invitation-code',
  },
  {
    id: 'settings',
    titleKey: 'MyPageSystemSettings',
    icon: icon('sliders'),
    path: '/personalCenter',
  },
];
