/*
 * Draws the title bar from the state of the page. A client's record is titled with the client's
 * name and does without the drawer, the title tap, reading aloud and the new chat; other
 * conversations are titled by who answers.
 */
import { useTranslation } from 'react-i18next';
import { useNavigate } from 'react-router';
import { closeIndependentPage, nativeGoBack } from '~/app/host/navigation/pageNavigation';
import { useStepBack } from '~/app/host/navigation/useStepBack';
import { trackChatActionIfEnabled } from '~/app/host/tracking/trackingAdapter';
import { MenuIcon } from '~/ui/header/headerIcons';
import { RouteAppHeader } from '~/ui/header/RouteAppHeader';
import { IconButton } from '~/ui/controls/IconButton';
import { openChatWith } from './openChatWith';
import type { ChatPageState } from '../page/useChatPage';

/** The title bar that the chat draws where the host draws none. */
export function ChatHeader({ page }: { page: ChatPageState }) {
  const { place, partner, readAloud, drawer, hasQuestions, switchHeader } = page;
  const { t } = useTranslation();
  const navigate = useNavigate();
  const stepBack = useStepBack();
  const { person } = partner;
  const { isStandalone, isClientRecord, isNewHome, query } = place;
  // An empty clientName falls back to the translated title, whereas an empty displayName would be
  // kept: only a missing one becomes the default.
  const title = isClientRecord
    ? query.get('clientName') || t('linkClientsTab')
    : (person?.displayName ?? 'Orvex');
  // The host is asked first; the page steps back by itself only when the host reports that it
  // didn't leave.
  const goBack = () => {
    const isLeft = isStandalone ? nativeGoBack() : closeIndependentPage();
    if (!isLeft) stepBack();
  };
  const toggleReading = () => {
    // Tracked before the toggle, so the status is the opposite of the current one: it names what
    // the tap brings about.
    trackChatActionIfEnabled('autoRead', { reading_status: readAloud.enabled ? '关闭' : '开启' });
    readAloud.toggle();
  };
  const beginNewChat = () => {
    const page_type = person ? '专业人士的新建对话' : 'orvex的新建对话';
    trackChatActionIfEnabled('headerNew', { page_type });
    // Reading stops before the other conversation opens, so the old answer isn't read on into it.
    readAloud.stop();
    openChatWith(person, navigate);
  };

  return (
    <RouteAppHeader
      title={title}
      onBack={goBack}
      preserveBack={isStandalone || isClientRecord}
      {...(!isClientRecord && {
        onLeftAction: drawer.open,
        leftActionIcon: <MenuIcon className="route-app-header-icon" />,
        leftActionLabel: t('RecentTitle'),
      })}
      onTitleAreaClick={isClientRecord ? undefined : switchHeader}
      rightAction={
        <>
          {readAloud.supported && !isClientRecord && (
            <IconButton
              icon="speaker"
              label={t('chat.readAnswers')}
              aria-pressed={readAloud.enabled}
              onClick={toggleReading}
            />
          )}
          {isNewHome && hasQuestions && !isClientRecord && (
            <IconButton icon="newChat" label={t('openNewChat')} onClick={beginNewChat} />
          )}
        </>
      }
    />
  );
}
