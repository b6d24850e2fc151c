/*
 * Loads one source page by page for the current filter, collects the categories that its skills
 * bring, and lays the user's later changes over the result. The filter becomes part of the key for
 * `usePages`, so another filter means another list. Rows keep the revision they were read at,
 * which `skillNow` needs to apply the notes.
 */
import { useEffect, useMemo, useState } from 'react';
import { readDespiteChanges } from '~/chat/skills/readDespiteChanges';
import type { Skill, SkillPage } from '~/chat/skills/skillRecords';
import {
  listCommunitySkills,
  listInternalSkills,
  listMySkills,
  listMyUnlockedSkills,
  type SkillListParams,
} from '~/chat/skills/skillsApi';
import { type Pages, usePages } from '~/ui/load/usePages';
import { defaultCategoryOptions, mergeCategoryOptions } from './skillCategories';
import type { SkillGroupKey } from './skillTabs';
import { type ReadSkill, skillNow, type SkillNotes } from './useSkillNotes';

const LOADERS: Record<SkillGroupKey, (params: SkillListParams) => Promise<SkillPage>> = {
  created: listMySkills,
  official: listMyUnlockedSkills,
  community: listCommunitySkills,
  internal: listInternalSkills,
};

const PAGE_SIZE = 36;
const AHEAD_PX = 100;

export interface SkillFilter {
  keyword: string;
  categoryIds: readonly string[];
}

/** The skills of one source, page by page. A list that isn't shown stays as it was last seen. */
export function useSkillList(
  source: SkillGroupKey,
  { isShown, notes, ...filter }: SkillFilter & { isShown: boolean; notes: SkillNotes },
) {
  const [options, setOptions] = useState(defaultCategoryOptions);
  // Empty until the list is first shown, which leaves the key empty as well.
  const [shownFilter, setShownFilter] = useState('');
  // Compared as text, because a new array with the same ids must not count as another filter.
  const wanted = JSON.stringify([filter.keyword, filter.categoryIds]);
  // Set while rendering, so React starts over with the new key before drawing children; the next
  // pass finds both equal and stops.
  if (isShown && wanted !== shownFilter) setShownFilter(wanted);

  const pages = usePages<ReadSkill, number>({
    key: shownFilter && `skills ${source} ${shownFilter}`,
    load: async (current = 1, signal) => {
      const { keyword, categoryIds } = filter;
      const params = {
        current,
        pageSize: PAGE_SIZE,
        ...(keyword && { keyword }),
        ...(categoryIds.length > 0 && { categoryIds }),
      };
      const { result, revision } = await readDespiteChanges(() => LOADERS[source](params), signal);
      // An abandoned request must not add its categories.
      if (!signal.aborted) setOptions((before) => mergeCategoryOptions(before, result.list));
      // Page 2 of 3 leads to 3; page 3 of 3 gives `undefined`, which ends the list.
      const next = result.current < result.pages ? result.current + 1 : undefined;
      return { items: result.list.map((skill) => ({ skill, revision })), next };
    },
    idOf: ({ skill }) => skill.skillId,
    aheadPx: AHEAD_PX,
  });

  const { data, refresh } = pages;
  const list = useMemo(() => data?.flatMap((read) => skillNow(read, notes) ?? []), [data, notes]);
  // 36 rows loaded and 35 left after the notes means that one was dropped.
  const isShorter = !!data && !!list && list.length < data.length;
  // What stood behind a deleted one has moved up, past the place where the next page begins.
  useEffect(() => {
    if (isShorter) refresh();
  }, [isShorter, data, refresh]);

  return { ...pages, data: list, options } as Pages<Skill> & { options: typeof options };
}
