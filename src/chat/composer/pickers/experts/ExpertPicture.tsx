import assistantAvatar from '~/ui/pictures/assistantAvatar.svg';
import { AvatarImage } from '~/ui/pictures/AvatarImage';
import { type ExpertEntry, expertLabel } from './defaultAssistant';
import expertAvatar from './expertAvatar.svg';
import '../popover/pickers.css';

export const ExpertPicture = ({ expert }: { expert: ExpertEntry }) =>
  expert.isOrvexDefault ? (
    <img className="composer-expert-avatar" src={assistantAvatar} alt="" />
  ) : (
    <AvatarImage
      className="composer-expert-avatar"
      src={expert.icon || expert.avatar}
      name={expertLabel(expert)}
      fallbackSrc={expertAvatar}
    />
  );
