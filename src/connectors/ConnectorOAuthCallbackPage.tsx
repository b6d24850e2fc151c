/*
 * Finishes an authorization once the provider has sent the user back: it reads the address, finds
 * a session, hands both to connectorsApi.complete and reports the outcome to the user and to the
 * window that opened this one. Nothing is sent until `isMeant` holds, either from the start or
 * after a press on connect. completeOnce() shares one request for each address, and a success is
 * kept in the history state, which a reload preserves.
 */
import { useEffect, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useLocation, useNavigate } from 'react-router';
import { isHostApp } from '~/app/host/hostBridge';
import { useLeavePage } from '~/app/host/navigation/useLeavePage';
import { resolveSessionId } from '~/app/net/resolveSessionId';
import { Spinner } from '~/ui/Spinner';
import { StatusPanel } from '~/ui/StatusPanel';
import { connectorsApi } from './connectorsApi';
import { CALLBACK_MESSAGE, parseOAuthCallback } from './parseOAuthCallback';
import { isAuthorizationBegun } from './pendingAuthorization';

type Outcome = 'success' | 'error' | 'invalid' | 'session-missing';

/** A plain browser has its session in the address, which the way over the provider doesn't keep. */
function openerSessionId(): string {
  // Reading the location of a window on another origin throws, hence the catch. With no opener,
  // `search` is undefined and the result is an empty string.
  try {
    const { search } = (window.opener as Window | null)?.location ?? {};
    return new URLSearchParams(search).get('zolt.sessionid') ?? '';
  } catch {
    // Another site's page.
    return '';
  }
}

async function complete(): Promise<Outcome> {
  let query: string;
  try {
    query = parseOAuthCallback(window.location);
  } catch (error) {
    // Only the message text tells a refusal from an unreadable address, so it must stay equal to
    // what parseOAuthCallback throws.
    return (error as Error).message === 'Authorization declined' ? 'error' : 'invalid';
  }
  const sessionId = resolveSessionId() || openerSessionId();
  if (!sessionId) return 'session-missing';
  // Both endings become values, so a failed request doesn't reject; completeOnce()'s caller has no
  // catch.
  return connectorsApi.complete(query, sessionId).then(
    () => 'success',
    () => 'error',
  );
}

/**
 * Failures are kept as well: the same address gives the same outcome until the page is loaded
 * afresh.
 */
const outcomes = new Map<string, Promise<Outcome>>();

/** A code serves once, however often the screen is drawn. */
function completeOnce(): Promise<Outcome> {
  const { href } = window.location;
  const outcome = outcomes.get(href) ?? complete();
  outcomes.set(href, outcome);
  return outcome;
}

/** Where a provider sends the user back to after he has agreed, or not. */
export function ConnectorOAuthCallbackPage() {
  const { t } = useTranslation();
  const navigate = useNavigate();
  const leavePage = useLeavePage();
  const { pathname, state } = useLocation();
  const [ended, setEnded] = useState<Outcome>();
  const [isMeant, setMeant] = useState(isAuthorizationBegun);
  // Outlives a reload, which would hand in the code a second time.
  const isDone = state === 'success';
  const outcome = isDone ? 'success' : ended;

  useEffect(() => {
    if (isDone || !isMeant) return undefined;
    let isShown = true;
    void completeOnce().then((result) => {
      // A result that comes after the effect was cleaned up is dropped, so only the effect still
      // in force posts the message.
      if (!isShown) return;
      const message = { type: CALLBACK_MESSAGE, success: result === 'success' };
      (window.opener as Window | null)?.postMessage(message, window.location.origin);
      setEnded(result);
      // Going to the bare pathname takes the query, and the code with it, out of the address.
      if (result === 'success') void navigate(pathname, { replace: true, state: result });
    });
    return () => {
      isShown = false;
    };
  }, [isDone, isMeant, navigate, pathname]);

  const back = {
    label: t('connectors.mobile.back'),
    onClick: () => void navigate('/tools-market?section=connectors', { replace: true }),
  };
  if (!outcome && !isMeant)
    return (
      <StatusPanel
        isHeading
        title={t('connectors.oauth.callback.unasked')}
        text={t('connectors.oauth.callback.unaskedHint')}
        actions={[
          { label: t('connectors.action.connect'), onClick: () => setMeant(true) },
          { ...back, primary: true },
        ]}
      />
    );
  if (!outcome)
    return <StatusPanel picture={<Spinner />} isHeading title={t('connectors.oauth.callback.processing')} />;
  const close = {
    label: t('connectors.oauth.callback.close'),
    onClick: () => (window.opener ? window.close() : leavePage()),
  };
  return (
    <StatusPanel
      isHeading
      role={outcome === 'success' ? 'status' : 'alert'}
      title={t(`connectors.oauth.callback.${outcome}`)}
      actions={[window.opener || isHostApp() ? close : back]}
    />
  );
}
