import { useCallback, useEffect, useMemo, useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { refreshSession } from '~/app/host/hostBridge';
import { trackChatAction } from '~/app/host/tracking/trackingAdapter';
import { SESSION_REFRESHED_EVENT } from '~/app/net/sessionRefreshNotifier';
import { useHasReader } from '~/app/net/useHasReader';
import type { PersonalAssistant } from '~/chat/engine/protocol/AgentDescriptor';
import { Button } from '~/ui/controls/Button';
import { LineIcon } from '~/ui/icons/LineIcon';
import { useModal } from '~/ui/layer/useModal';
import { StatusPanel } from '~/ui/StatusPanel';
import { DrawerHeader } from './DrawerHeader';
import { PartnerColumn } from './partners/PartnerColumn';
import { PartnerSessions } from './partners/PartnerSessions';
import './SessionDrawer.css';
import type { SessionListItem } from './rows/SessionListItem';
import { FoundSessions, SessionSections } from './list/SessionSections';
import { useDrawerDialogs } from './useDrawerDialogs';
import { useDrawerNavigation } from './useDrawerNavigation';
import { useDrawerSearch } from './useDrawerSearch';
import { usePartners } from './partners/usePartners';
import { useSessionHistory } from './list/useSessionHistory';
import { useShownSession } from './useShownSession';

const SPROUT =
  'M12 20v-9M12 13c0-4-2.500-6-7-6 0 4 2.500 6 7 6ZM12 11c0-4 2.500-6.500 7-6.500 0 4.500-2.500 6.500-7 6.500Z';

interface SessionDrawerProps {
  visible: boolean;
  setVisible?: (visible: boolean) => void;
  /** The page is the content of the host's drawer. */
  standalone?: boolean;
  /** The chat beside the drawer is to talk to somebody else; null for the assistant. */
  onAssistantSelect?: (partner: PersonalAssistant | null) => void;
}

/** Earlier conversations and the people to talk to. */
export function SessionDrawer({
  visible,
  setVisible,
  standalone = false,
  onAssistantSelect,
}: SessionDrawerProps) {
  const { t } = useTranslation();
  const bodyRef = useRef<HTMLDivElement>(null);
  const navigation = useDrawerNavigation({ standalone, setVisible, onAssistantSelect });
  const { isWide, onPersonDialogChange } = useDrawerDialogs(standalone);
  const dialogs = useMemo(
    () => ({ nativePersonDialog: standalone, onPersonDialogChange }),
    [standalone, onPersonDialogChange],
  );
  const search = useDrawerSearch(visible, standalone);
  const hasReader = useHasReader();
  const people = usePartners(visible && hasReader);
  const { partners } = people;

  const [shown, setShown] = useShownSession(standalone);
  const { contextId, digitalHuman } = shown;
  const [selectedId, setSelectedId] = useState<PersonalAssistant['relationshipId']>();
  const selected = partners.find(({ relationshipId }) => relationshipId === selectedId) ?? null;
  const ownerOf = useCallback(
    (id?: string) => partners.find((one) => one.conversations?.some((chat) => chat.contextId === id)),
    [partners],
  );
  // Each time the chat turns to another conversation, the drawer turns to its partner.
  const [followed, setFollowed] = useState('');
  const present = visible && partners.length > 0 ? `${contextId} ${digitalHuman}` : '';
  if (present !== followed) {
    setFollowed(present);
    if (present) setSelectedId(digitalHuman || ownerOf(contextId)?.relationshipId);
  }

  const { openSession } = navigation;
  const selectSession = useCallback(
    (item: SessionListItem) => {
      if (!item.contextId) return;
      trackChatAction(item.favoriteFlag ? 'favorite' : 'history');
      const personalAssistant = ownerOf(item.contextId) ?? item.personalAssistant;
      if (standalone) setShown({ contextId: item.contextId, digitalHuman });
      openSession(personalAssistant ? { ...item, personalAssistant } : item);
    },
    [ownerOf, standalone, setShown, digitalHuman, openSession],
  );

  const isHistoryShown = visible && hasReader && !selected;
  const history = useSessionHistory({ keyword: search.keyword, enabled: isHistoryShown });
  const { refresh } = history.pages;
  useEffect(() => {
    if (!isHistoryShown) return undefined;
    window.addEventListener(SESSION_REFRESHED_EVENT, refresh);
    return () => window.removeEventListener(SESSION_REFRESHED_EVENT, refresh);
  }, [isHistoryShown, refresh]);
  useEffect(() => {
    if (visible) refreshSession();
  }, [visible]);

  // It goes once it is out of sight.
  const [isThere, setIsThere] = useState(visible);
  if (visible && !isThere) setIsThere(true);
  const modal = useModal({
    label: t('RecentTitle'),
    isOpen: visible && !standalone,
    onClose: navigation.close,
  });
  if (!isThere) return null;

  const selectPartner = (partner: PersonalAssistant | null) => {
    if (partner?.relationshipId === selected?.relationshipId) return;
    trackChatAction('personSwitch', { agent_type: partner ? '专业人士' : 'Orvex' });
    setSelectedId(partner?.relationshipId);
    bodyRef.current?.scrollTo(0, 0);
    if (standalone) setShown({ contextId: '', digitalHuman: String(partner?.relationshipId ?? '') });
    navigation.showPartner(partner);
  };
  const beginChat = () => {
    trackChatAction('drawerNew', { chat_type: selected ? '专业人士对话' : 'orvex对话' });
    navigation.beginChat(selected);
  };

  const changePartner: typeof people.change = (after, before) => {
    people.change(after, before);
    // Whoever was removed answers no more, and what he is asked would be listed nowhere.
    if (!after && String(before.relationshipId) === digitalHuman) navigation.showPartner(null);
  };
  const hasPeople = people.isPresent && !search.isOn;
  const growthPlan = (
    <button type="button" className="session-drawer__growth" onClick={navigation.openGrowthPlan}>
      <LineIcon path={SPROUT} />
      {t('growthPlanEntry')}
    </button>
  );
  const list = { history, contextId, onSelect: selectSession, dialogs };
  const chooseList = () => {
    if (!hasReader) return <StatusPanel title={t('openInOrvexApp')} />;
    if (selected) {
      return (
        <PartnerSessions
          partner={selected}
          keyword={search.keyword}
          contextId={contextId}
          isSearching={search.isOn}
          onSelect={selectSession}
        />
      );
    }
    return search.isOn ? <FoundSessions {...list} /> : <SessionSections {...list} />;
  };

  const classes = [
    'session-drawer',
    standalone && 'session-drawer--standalone',
    standalone && isWide && !search.isOn && 'is-beside-dialogs',
    search.isOn && 'is-searching',
    !visible && 'is-leaving',
  ];
  return (
    <div className={classes.filter(Boolean).join(' ')}>
      <div className="session-drawer__mask" onClick={navigation.close} />
      <div
        {...(standalone ? {} : modal)}
        {...search.swipe}
        className="session-drawer__panel"
        onAnimationEnd={({ target, currentTarget }) =>
          target === currentTarget && !visible && setIsThere(false)
        }
      >
        <DrawerHeader search={search} />
        <div className="session-drawer__columns">
          {hasPeople && (
            <div className="session-drawer__aside">
              <PartnerColumn
                partners={partners}
                isLoading={people.isLoading}
                selected={selected}
                onSelect={selectPartner}
                onChange={changePartner}
                dialogs={dialogs}
              />
              {growthPlan}
            </div>
          )}
          <nav className="session-drawer__main" aria-label={t('RecentTitle')}>
            <div ref={bodyRef} className="session-drawer__body">
              {chooseList()}
            </div>
            {!search.isOn && (
              <footer className="session-drawer__footer">
                {!hasPeople && growthPlan}
                <Button kind="filled" className="session-drawer__new" onClick={beginChat}>
                  {t('NewChat')}
                </Button>
              </footer>
            )}
          </nav>
        </div>
      </div>
    </div>
  );
}
