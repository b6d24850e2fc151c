import { type ReactNode, useEffect, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { fileAddress, FileReadError, readTextFile } from '~/app/net/readFile';
import { isSettledAnswerState } from '~/chat/engine/protocol/taskStates';
import './viewers.css';

type Outcome = { address: string; text: string } | { address: string; reason: string };

interface RemoteContentProps {
  /** Agents send some before their file is there. */
  url: string;
  /** Of the question: as long as it runs an address may still come. */
  taskState?: string;
  /** The conversation whose project holds the file. */
  contextId?: string;
  /** Tells the status of a reply without the file; by default in words for everybody. */
  failure?: string;
  children: (text: string) => ReactNode;
}

/** Loads a text file and draws it; until then, or in its place, it says how that goes. */
export function RemoteContent({ url, taskState, contextId, failure, children }: RemoteContentProps) {
  const { t } = useTranslation();
  const [outcome, setOutcome] = useState<Outcome>();
  const [attempt, setAttempt] = useState(0);
  const address = fileAddress(url, contextId);

  useEffect(() => {
    if (!url) return undefined;
    const load = new AbortController();
    readTextFile(address, { signal: load.signal, failure }).then(
      (text) => !load.signal.aborted && setOutcome({ address, text }),
      (error: unknown) => {
        if (load.signal.aborted) return;
        console.warn('[steps] file not loaded:', error);
        const reason = failure && error instanceof FileReadError ? error.message : '';
        setOutcome({ address, reason });
      },
    );
    return () => load.abort();
  }, [url, address, attempt, failure]);

  const isAwaited = !!taskState && !isSettledAnswerState(taskState);
  if (!url && !isAwaited) return <p className="remote-content-note">{t('no_data')}</p>;

  if (outcome?.address !== address) {
    return (
      <p className="remote-content-note" role="status">
        {t('remote_file_loading')}
      </p>
    );
  }
  if ('text' in outcome) return children(outcome.text);
  const retry = () => {
    setOutcome(undefined);
    setAttempt(attempt + 1);
  };
  return (
    <div className="remote-content-note" role="alert">
      {outcome.reason || t('remote_file_failed')}
      <button type="button" className="remote-content-retry" onClick={retry}>
        {t('Retry')}
      </button>
    </div>
  );
}
