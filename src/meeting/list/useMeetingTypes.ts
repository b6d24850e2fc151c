import { useMemo } from 'react';
import { useAppLanguage } from '~/i18n/useAppLanguage';
import { type Loaded, useLoad } from '~/ui/load/useLoad';
import { loadMeetingCatalog, readMeetingCatalog } from '../data/loadMeetingCatalog';
import type { MeetingProperty } from '../records/normalizeMeetingCatalog';
import { sortMeetingTypes } from './sortMeetingTypes';

export interface MeetingTypes extends Pick<Loaded<unknown>, 'status' | 'retry'> {
  all: readonly MeetingProperty[];
}

/** The types of public meetings, without which nobody can ask for the list of all. */
export function useMeetingTypes(): MeetingTypes {
  const language = useAppLanguage();
  const { data, status, retry } = useLoad('meeting types', () => loadMeetingCatalog(language));
  const catalog = status === 'ready' ? data : readMeetingCatalog(language);
  const all = useMemo(() => sortMeetingTypes(catalog?.types), [catalog]);
  return { all, retry, status: catalog ? 'ready' : status };
}
