import { useCallback, useMemo } from 'react';
import { useAsyncResource } from '../data/requests/useAsyncResource';
import { useWorkCachedResource } from '../data/requests/useWorkCachedResource';
import { workApi } from '../data/requests/workApi';
import { ACCEPTED_FILES } from '../files/acceptedFiles';

/** Everything that a project's page shows. `reload` loads all of it anew, behind what is there. */
export function useProjectData(projectId: string) {
  const project = useAsyncResource(() => workApi.project(projectId), [projectId]);
  const members = useAsyncResource(() => workApi.agents(projectId), [projectId]);
  const activity = useAsyncResource(() => workApi.activities(projectId), [projectId]);
  const files = useAsyncResource(() => workApi.files(projectId, ACCEPTED_FILES), [projectId]);
  const ledger = useWorkCachedResource(`ledger:${projectId}`, () => workApi.ledger(projectId));
  const refreshes = useMemo(
    () => [project.refresh, members.refresh, activity.refresh, files.refresh, ledger.refresh],
    [project.refresh, members.refresh, activity.refresh, files.refresh, ledger.refresh],
  );
  const reload = useCallback(() => Promise.all(refreshes.map((refresh) => refresh())), [refreshes]);
  return { project, members, activity, files, ledger, reload };
}

export type ProjectData = ReturnType<typeof useProjectData>;
