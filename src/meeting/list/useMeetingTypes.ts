import { useMemo } from 'react';
import { useAppLanguage } from '~/i18n/useAppLanguage';
import { type Loaded, useLoad } from '~/ui/load/useLoad';
import { loadMeetingCatalog, readMeetingCatalog } from '../data/loadMeetingCatalog';
import type { MeetingProperty } from '../records/normalizeMeetingCatalog';
import { sortMeetingTypes } from './sortMeetingTypes';

/** The types of public meetings, without which nobody can ask for the list of all. */
export function useMeetingTypes(): Pick<Loaded<unknown>, 'status' | 'retry'> & { types: MeetingProperty[] } {
  const language = useAppLanguage();
  const { data, status, retry } = useLoad('meeting types', () => loadMeetingCatalog(language));
  const catalog = status === 'ready' ? data : readMeetingCatalog(language);
  const types = useMemo(() => sortMeetingTypes(catalog?.types), [catalog]);
  return { types, retry, status: catalog ? 'ready' : status };
}
