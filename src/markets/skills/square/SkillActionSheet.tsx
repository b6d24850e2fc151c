import { useTranslation } from 'react-i18next';
import { useAppLanguage } from '~/i18n/useAppLanguage';
import { ActionSheet } from '~/ui/sheet/ActionSheet';
import { lazyComponent } from '~/ui/lazyComponent';
import { LazyPart } from '~/ui/load/LazyPart';
import { skillName } from '../skillTexts';
import type { SkillActions } from './useSkillActions';

const SkillSharePopup = lazyComponent(() => import('./SkillSharePopup').then((m) => m.SkillSharePopup));

interface SkillActionSheetProps {
  of: SkillActions;
  visible: boolean;
  onClose: () => void;
}

/** Everything that one can do with a skill, and the sheet that sharing leads to. */
export function SkillActionSheet({ of, visible, onClose }: SkillActionSheetProps) {
  const { t } = useTranslation();
  const isEnglish = useAppLanguage() === 'en-US';
  const { found, choices, isSharing, endSharing } = of;
  return (
    <>
      <ActionSheet
        visible={visible}
        title={skillName(found.skill, isEnglish)}
        actions={choices}
        cancelText={t('cancel')}
        onClose={onClose}
      />
      <LazyPart onClose={endSharing}>
        {isSharing && (
          <SkillSharePopup
            visible
            skill={found.skill}
            shareMode={found.sourceTab === 'community' ? 'community' : 'mySkill'}
            onClose={endSharing}
          />
        )}
      </LazyPart>
    </>
  );
}
