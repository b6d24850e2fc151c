import type { NavigationPage, WorkProject } from '../records/WorkRecords';
import { workApi } from './workApi';
import { WorkApiError } from './workRequest';

export const isListedProject = ({ status }: WorkProject): boolean =>
  status !== 'creating' && status !== 'deleted';

/** The user's projects page by page; older services only know all of them at once. */
export async function loadNavigationProjects(cursor: string): Promise<NavigationPage<WorkProject>> {
  try {
    return await workApi.navigationProjects(cursor);
  } catch (error) {
    if (cursor || !(error instanceof WorkApiError) || error.status !== 404) throw error;
    const projects = await workApi.projects();
    return { items: projects.filter(isListedProject), has_more: false, next_cursor: null, fallback: true };
  }
}
