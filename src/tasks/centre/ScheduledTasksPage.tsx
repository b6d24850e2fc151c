import { useSearchParams } from 'react-router';
import { useOwnerKey } from '~/app/net/useOwnerKey';
import { lazyComponent } from '~/ui/lazyComponent';
import { LazyPart } from '~/ui/load/LazyPart';
import { TaskCentre } from './TaskCentre';

const CreateTaskPage = lazyComponent(() => import('../create/CreateTaskPage').then((m) => m.CreateTaskPage));

/** The task centre, or the form for a new task that its "+" leads to. */
export function ScheduledTasksPage() {
  const [query] = useSearchParams();
  const owner = useOwnerKey();
  if (query.get('createPage') !== '1') {
    // Whatever one user has open, or has half written, is gone when another one signs in.
    return <TaskCentre key={owner} />;
  }
  return (
    <LazyPart>
      <CreateTaskPage />
    </LazyPart>
  );
}
