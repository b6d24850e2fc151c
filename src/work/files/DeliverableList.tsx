import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { ListRow } from '~/ui/controls/ListRow';
import { Icon } from '~/ui/icons/Icon';
import { StatusPanel } from '~/ui/StatusPanel';
import { safeHttpUrl } from '../data/records/safeHttpUrl';
import type { Deliverable, TimedPage } from '../data/records/WorkRecords';
import type { AsyncResourceState } from '../data/requests/useAsyncResource';
import { WorkStateGate } from '../frame/WorkStateGate';
import { WorkFilePreview } from './WorkFilePreview';

interface DeliverableListProps {
  projectId: string;
  /** The first page. */
  providedState: AsyncResourceState<TimedPage<Deliverable>>;
}

/** What the team has delivered and the user has accepted. */
export function DeliverableList({ projectId, providedState }: DeliverableListProps) {
  const { t } = useTranslation();
  const [seen, setSeen] = useState<{ name: string; url: string }>();
  const files = providedState.data?.items ?? [];
  return (
    <WorkStateGate state={providedState}>
      {files.map(({ id, file_id, name = t('work.unnamedFile'), url }) => (
        <ListRow
          key={id ?? file_id}
          picture={<Icon name="file" />}
          title={name}
          disabled={!safeHttpUrl(url)}
          onClick={() => setSeen({ name, url: safeHttpUrl(url) })}
        />
      ))}
      {!files.length && <StatusPanel title={t('work.noFiles')} />}
      {seen && <WorkFilePreview projectId={projectId} file={seen} onClose={() => setSeen(undefined)} />}
    </WorkStateGate>
  );
}
