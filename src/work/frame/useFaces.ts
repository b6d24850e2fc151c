import { useMemo } from 'react';
import { memberAvatar, memberIdCandidates } from '../data/records/memberRecords';
import type { ProjectMember } from '../data/records/WorkRecords';
import { loadEverybody } from '../data/requests/loadEverybody';
import { useAsyncResource } from '../data/requests/useAsyncResource';

/**
 * What people look like, by any of their ids and names, as `MemberFace` wants it. Whoever has left the project still has
 * a face in what he did.
 */
export function useFaces(members: readonly ProjectMember[] | null): ReadonlyMap<string, string> {
  const everybody = useAsyncResource(loadEverybody, []);
  return useMemo(() => {
    const faces = new Map<string, string>();
    for (const member of [...(members ?? []), ...(everybody.data ?? [])]) {
      const { name, display_name } = member;
      for (const key of [...memberIdCandidates(member), name, display_name])
        if (key && !faces.get(key)) faces.set(key, memberAvatar(member));
    }
    return faces;
  }, [members, everybody.data]);
}
