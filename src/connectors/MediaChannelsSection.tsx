/*
 * Shows media channels: the search results while there is a keyword, otherwise the user's
 * subscriptions and the recommendations. Three loads feed it, for the home lists, the search and
 * the requests to take in a channel, and all three follow `revision`. For each row offer() derives
 * status and action from them. The actions run through act() or askForStatus(), which then reload
 * what the rows are derived from.
 */
import { type ReactNode, useEffect, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useAppLanguage } from '~/i18n/useAppLanguage';
import { confirm } from '~/ui/confirm';
import { LoadState } from '~/ui/load/LoadState';
import { type Loaded, useLoad } from '~/ui/load/useLoad';
import { showToast } from '~/ui/showToast';
import { useBusyAction } from '~/ui/useBusyAction';
import type { MediaChannel } from './Connector';
import { isSameMediaChannel, pickConnectorText } from './connectorHelpers';
import { ConnectorList } from './ConnectorList';
import { ConnectorRow } from './ConnectorRow';
import { connectorsApi } from './connectorsApi';
import './MediaChannelsSection.css';

/** Loads anew, behind what is shown, whenever the panel does. */
function useFollowing({ retry }: Loaded<unknown>, revision: number): void {
  // At 0 nothing is repeated, as the load has its own first run. `retry` is a dependency and so
  // must keep its identity between renders; a new one each time would load again on every render
  // once `revision` is above 0.
  useEffect(() => {
    if (revision) retry();
  }, [revision, retry]);
}

/**
 * Empty strings are passed over too: a channelName of '' with the channelIdentity 'news1' gives
 * 'news1'.
 */
const nameOf = ({ channelName, channelIdentity, channelId }: MediaChannel) =>
  channelName || channelIdentity || channelId;

interface MediaChannelsSectionProps {
  keyword: string;
  /** Grows whenever the panel loads again. */
  revision: number;
}

/** Official accounts of WeChat that the agent reads for the user: his own, some to begin with, and those that he looks for. */
export function MediaChannelsSection({ keyword, revision }: MediaChannelsSectionProps) {
  const { t } = useTranslation();
  const locale = useAppLanguage();
  const home = useLoad('media channels', () => connectorsApi.mediaHome());
  const search = useLoad(keyword && `media channels ${keyword}`, () => connectorsApi.mediaSearch(keyword));
  const wishes = useLoad('media wishes', () => connectorsApi.ingestRequests());
  useFollowing(home, revision);
  useFollowing(search, revision);
  useFollowing(wishes, revision);
  const { busyId, run } = useBusyAction();
  // Subscribing moves a channel to another list, where its row is mounted anew and the pressed
  // button is gone. The new row gets isMoved from this and takes the focus, provided nothing else
  // holds it.
  const [lastPressed, setLastPressed] = useState('');
  const { subscriptions = [], recommendations = [] } = home.data ?? {};

  // Serves subscribing, unsubscribing and requesting; `asks` puts a confirmation before the
  // action.
  const act = (channel: MediaChannel, action: () => Promise<unknown>, done: string, asks?: boolean) => {
    setLastPressed(channel.channelId);
    void run(channel.channelId, action, {
      confirm: asks
        ? () => confirm({ title: nameOf(channel), content: t('connectors.mobile.confirmUnsubscribe') })
        : undefined,
      tell: () => void showToast(done, { icon: 'success' }),
      onSuccess: () => {
        // A subscription changes the first, a request the second, and act() serves both. Search
        // results change along with them, because offer() compares each channel with these two.
        home.retry();
        wishes.retry();
      },
      onError: () => void showToast(t('connectors.toast.operation-failed'), { icon: 'fail' }),
    });
  };
  const askForStatus = (channel: MediaChannel) =>
    void run(channel.channelId, () => connectorsApi.ingestRequests(), {
      // Asks the server anew and doesn't rely on `wishes`, which may be older. Afterwards the
      // search is reloaded as well, since `collected` comes with the channels it found.
      onSuccess: (found) => {
        const isKnown = found.some((wish) => isSameMediaChannel(channel, wish as MediaChannel));
        void showToast(
          t(isKnown ? 'connectors.toast.ingest-status-found' : 'connectors.toast.ingest-status-empty'),
        );
        wishes.retry();
        search.retry();
      },
      onError: () => void showToast(t('connectors.section.ingest-error'), { icon: 'fail' }),
    });

  // The order of the cases matters: a subscription wins over everything, so a subscribed channel
  // with `collected` false still offers to unsubscribe. After that come channels that can be
  // subscribed to, those already requested, and the rest.
  const offer = (channel: MediaChannel) => {
    const name = nameOf(channel);
    const { channelId } = channel;
    if (subscriptions.some((one) => isSameMediaChannel(one, channel)))
      return {
        status: t('connectors.status.subscribed'),
        actionLabel: t('connectors.action.unsubscribe'),
        onAction: () =>
          act(
            channel,
            () => connectorsApi.unsubscribe(channelId),
            t('connectors.toast.unsubscribed', { name }),
            true,
          ),
      };
    // Only an explicit false counts as not collected; a channel without the field can be
    // subscribed to.
    if (channel.collected !== false)
      return {
        actionLabel: t('connectors.action.subscribe'),
        onAction: () =>
          act(channel, () => connectorsApi.subscribe(channelId), t('connectors.toast.subscribed', { name })),
      };
    // The request stands second because isSameMediaChannel fills in a missing channelType on that
    // side only: a channel 'news1' of type 'WECHAT' matches a request that names just 'news1'.
    const wish = wishes.data?.find((one) => isSameMediaChannel(channel, one as MediaChannel));
    if (wish) {
      const status = pickConnectorText(wish.statusText, locale) || t('connectors.status.unknown');
      return {
        status: t('connectors.status.ingest-current', { status }),
        muted: true,
        actionLabel: t('connectors.action.query-ingest-status'),
        onAction: () => askForStatus(channel),
      };
    }
    return {
      status: t('connectors.status.not-collected'),
      muted: true,
      actionLabel: t('connectors.mobile.apply'),
      onAction: () =>
        act(channel, () => connectorsApi.ingest(channel), t('connectors.toast.ingest-submitted', { name })),
    };
  };

  // With neither channels nor a state the whole section is left out, heading included.
  const section = (title: string, channels: MediaChannel[], state?: ReactNode) =>
    (channels.length > 0 || state) && (
      <section className="media-channels" aria-label={title}>
        <h2>{title}</h2>
        {state}
        {channels.length > 0 && (
          <ConnectorList>
            {channels.map((channel) => (
              <ConnectorRow
                key={channel.channelId}
                name={nameOf(channel)}
                description={channel.channelDesc ?? ''}
                icon={channel.avatarUrl ?? ''}
                busy={busyId === channel.channelId}
                disabled={busyId !== null}
                isMoved={lastPressed === channel.channelId}
                {...offer(channel)}
              />
            ))}
          </ConnectorList>
        )}
      </section>
    );
  // Gives false when there are rows and no failure. After a failed reload the message stands above
  // the rows that are still there.
  const stateOf = (load: Loaded<unknown>, isEmpty: boolean, empty?: string) =>
    (isEmpty || load.status === 'failed') && (
      <LoadState
        of={load}
        isLine
        waiting={t('connectors.section.loading')}
        failed={t('connectors.mobile.mediaError')}
        empty={empty}
      />
    );

  // Comes before the check on `home`, so a search is shown even if the home lists haven't loaded.
  if (keyword) {
    const found = search.data ?? [];
    return section(
      t('connectors.section.search-results'),
      found,
      stateOf(search, !found.length, t('connectors.section.search-empty')),
    );
  }
  if (!home.data) return section(t('connectors.mobile.media'), [], stateOf(home, true));
  // Recommendations already subscribed to are filtered out, so a channel isn't offered in both
  // lists.
  return (
    <>
      {home.status === 'failed' && stateOf(home, false)}
      {section(t('connectors.section.my-subscriptions'), subscriptions)}
      {section(
        t('connectors.section.media-recommendations'),
        recommendations.filter((one) => !subscriptions.some((other) => isSameMediaChannel(other, one))),
      )}
    </>
  );
}
