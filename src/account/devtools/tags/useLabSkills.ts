import { useEffect, useMemo } from 'react';
import { distinctSkills } from '~/chat/composer/pickers/skills/searchSkills';
import { useSkillCatalog } from '~/chat/composer/pickers/skills/useSkillCatalog';
import { showToast } from '~/ui/showToast';

interface LabSkillsOptions {
  /** Told of each load that fails. */
  failed: string;
  /** Somebody else has signed in, or the user has other skills now. */
  onRetire: (retirement: { accountChanged: boolean }) => void;
}

/** All skills that the user can call, each once. */
export function useLabSkills({ failed, onRetire }: LabSkillsOptions) {
  const { data, loading, error, load } = useSkillCatalog({ active: true, onRetire });
  useEffect(() => {
    if (error) void showToast(failed, { icon: 'fail' });
  }, [error, failed]);
  const skills = useMemo(
    () =>
      distinctSkills([
        ...data.createdSkills,
        ...data.officialSkills,
        ...data.communitySkills,
        ...data.internalSkills,
      ]),
    [data],
  );
  return { catalog: data, skills, isLoading: loading, reload: () => void load() };
}
