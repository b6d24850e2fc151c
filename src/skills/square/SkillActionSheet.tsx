import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { skillName } from '~/chat/skills/skillTexts';
import { useAppLanguage } from '~/i18n/useAppLanguage';
import { ActionSheet } from '~/ui/sheet/ActionSheet';
import { lazyComponent } from '~/ui/lazyComponent';
import { LazyPart } from '~/ui/load/LazyPart';
import type { SkillActions } from './useSkillActions';

const SkillSharePopup = lazyComponent(() => import('./SkillSharePopup').then((m) => m.SkillSharePopup));

/** Long lists have a sheet for each card: it is made with its first opening, and stays for the way out. */
function useOnceTrue(value: boolean): boolean {
  const [wasTrue, setWasTrue] = useState(value);
  if (value && !wasTrue) setWasTrue(true);
  return wasTrue || value;
}

interface SkillActionSheetProps {
  of: SkillActions;
  visible: boolean;
  onClose: () => void;
}

/** Everything that one can do with a skill, and the sheet that sharing leads to. */
export function SkillActionSheet({ of, visible, onClose }: SkillActionSheetProps) {
  const { t } = useTranslation();
  const isEnglish = useAppLanguage() === 'en-US';
  const { found, isSharing, endSharing } = of;
  const isMenuWanted = useOnceTrue(visible);
  const isShareWanted = useOnceTrue(isSharing);
  return (
    <>
      {isMenuWanted && (
        <ActionSheet
          visible={visible}
          title={skillName(found.skill, isEnglish)}
          actions={of.listChoices()}
          cancelText={t('cancel')}
          onClose={onClose}
        />
      )}
      <LazyPart onClose={endSharing}>
        {isShareWanted && (
          <SkillSharePopup
            visible={isSharing}
            skill={found.skill}
            shareMode={found.sourceTab === 'community' ? 'community' : 'mySkill'}
            onClose={endSharing}
          />
        )}
      </LazyPart>
    </>
  );
}
