import { useTranslation } from 'react-i18next';
import { Icon } from '~/ui/icons/Icon';
import { StatusPanel } from '~/ui/StatusPanel';
import { useSkillSquare } from './SkillSquareContext';

/** Nothing there, or nothing found. */
export function NoSkills() {
  const { t } = useTranslation();
  const { activeKey, keyword, categoryIds } = useSkillSquare();
  const isSearching = keyword !== '' || categoryIds.length > 0;
  const [title, text] = t(
    activeKey === 'created' && !isSearching ? 'SkillEmptyCreated' : 'NoAvailableSkills',
  ).split('\n');
  return (
    <StatusPanel picture={<Icon name="skill" size={36} strokeWidth="1.5" />} title={title} text={text} />
  );
}
