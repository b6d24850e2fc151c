import { useTranslation } from 'react-i18next';
import { copyText } from '~/app/host/copyText';
import { canShareContent, shareContent } from '~/app/host/hostBridge';
import { trackEvent } from '~/app/host/tracking/trackingAdapter';
import { buildSharePayload, SHARE_CHANNELS } from '~/chat/share/buildSharePayload';
import { ConversationShareBody } from '~/chat/share/ConversationShareBody';
import { publicRouteLink } from '~/chat/share/sharedConversationLink';
import { skillChatLink } from '~/chat/engine/conversation/skillChatLink';
import type { Skill } from '~/chat/skills/skillRecords';
import { shareSkill } from '~/chat/skills/skillsApi';
import { skillName } from '~/chat/skills/skillTexts';
import { useAppLanguage } from '~/i18n/useAppLanguage';
import { LoadState } from '~/ui/load/LoadState';
import { useLoad } from '~/ui/load/useLoad';
import { BottomSheet } from '~/ui/sheet/BottomSheet';
import { SheetHeading } from '~/ui/sheet/SheetHeading';
import { showToast } from '~/ui/showToast';
import './SkillSharePopup.css';

interface SkillSharePopupProps {
  visible: boolean;
  skill: Skill;
  /** A skill of the community has a link already. */
  shareMode: 'mySkill' | 'community';
  onClose: () => void;
}

async function makeLink(skill: Skill, shareMode: SkillSharePopupProps['shareMode']): Promise<string> {
  const { nameCn, nameEn, descriptionCn, descriptionEn } = skill;
  const known = shareMode === 'community' && skill.communitySkillId;
  const skillId = known || (await shareSkill(skill.skillId)).data.id;
  // Some apps cut long links. The chat that it opens doesn't show the introductions, and takes either language for both.
  const words = {
    nameEn: nameEn === nameCn ? '' : nameEn,
    descriptionEn: descriptionEn === descriptionCn ? '' : descriptionEn,
    introCn: '',
    introEn: '',
  };
  return publicRouteLink(skillChatLink({ ...skill, ...words, skillId }));
}

/** A skill's link, and the ways on which it can leave. */
export function SkillSharePopup({ visible, skill, shareMode, onClose }: SkillSharePopupProps) {
  const { t } = useTranslation();
  const isEnglish = useAppLanguage() === 'en-US';
  const title = skillName(skill, isEnglish) || t('SkillShareDefaultTitle');
  const link = useLoad(
    visible && `share ${shareMode} ${skill.skillId}`,
    (signal) =>
      makeLink(skill, shareMode).catch((error: unknown) => {
        // Whoever has closed the sheet, or signed in since, asked for nothing.
        if (!signal.aborted) void showToast(t('SkillShareCreateFailed'), { icon: 'fail', duration: 2000 });
        throw error;
      }),
    { isOnce: true },
  );
  const url = link.data ?? '';
  const fail = (words: string) => void showToast(t(words), { icon: 'fail', duration: 2000 });

  const copy = () => {
    trackEvent('chat.share.copy-link');
    if (copyText(url)) void showToast(t('shareCopySuccess'), { icon: 'success', duration: 1000 });
    else fail('SkillShareCreateFailed');
  };
  const sendTo = (channel: 'wechat' | 'timeline') => {
    trackEvent(`chat.share.${channel}`);
    if (!canShareContent()) {
      fail('SkillNativeShareUnavailable');
      return;
    }
    const words = shareMode === 'community' ? 'SkillCommunityShareDescription' : 'SkillShareDescription';
    const description = t(words, { name: title });
    const type = SHARE_CHANNELS[channel];
    const payload = buildSharePayload(type, title, description, url);
    if (shareContent(title, description, type, payload)) onClose();
    else fail('SkillShareCreateFailed');
  };

  return (
    <BottomSheet title={t('shareTo')} visible={visible} onClose={onClose} className="orvex-skill-share-popup">
      <SheetHeading title={t('shareTo')} closeLabel={t('sheet.close')} onClose={onClose} />
      <div className="skill-share">
        <ConversationShareBody
          title={title}
          shareUrl={url || '...'}
          loading={!url}
          hasPicture={false}
          onAction={({ name }) => (name === 'copy' ? copy() : sendTo(name as 'wechat' | 'timeline'))}
        />
        {link.status === 'failed' && <LoadState of={link} isLine failed={t('tryAgain')} />}
      </div>
    </BottomSheet>
  );
}
