import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { SkillOverlay } from '~/chat/composer/pickers/skills/SkillOverlay';
import type { useSkillCatalog } from '~/chat/composer/pickers/skills/useSkillCatalog';
import type { ScheduledTaskForm } from '../data/scheduledTaskMapping';
import { FieldButton } from '../pickers/FieldButton';
import { FormField } from '~/ui/controls/FormField';

interface SkillStepProps {
  form: ScheduledTaskForm;
  catalog: ReturnType<typeof useSkillCatalog>;
  onChange: (values: Partial<ScheduledTaskForm>) => void;
}

export function SkillStep({ form, catalog, onChange }: SkillStepProps) {
  const { t } = useTranslation();
  const [isOpen, setIsOpen] = useState(false);
  const [keyword, setKeyword] = useState('');
  const { data, loading, error, load } = catalog;
  const show = (open: boolean) => {
    setKeyword('');
    setIsOpen(open);
  };
  return (
    <>
      <FormField label={t('ScheduledTaskSkillLabel')}>
        <FieldButton disabled={loading} onClick={() => show(true)}>
          {form.selectedSkillName || t('ScheduledTaskSkillPlaceholder')}
        </FieldButton>
      </FormField>
      <SkillOverlay
        visible={isOpen}
        loading={loading}
        globalLoading={loading}
        error={error}
        onRetry={() => void load()}
        selectedSkills={form.selectedSkillId ? [{ skillId: form.selectedSkillId }] : []}
        createdSkills={data.createdSkills}
        officialSkills={data.officialSkills}
        communitySkills={data.communitySkills}
        searchKeyword={keyword}
        setSearchKeyword={setKeyword}
        onClose={() => show(false)}
        onSelectSkill={(skillId) => {
          // Its name follows from the catalogue.
          onChange({ selectedSkillId: skillId, selectedSkillName: '' });
          show(false);
        }}
      />
    </>
  );
}
