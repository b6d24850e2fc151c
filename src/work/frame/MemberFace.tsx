import expertAvatar from '~/chat/composer/pickers/experts/expertAvatar.svg';
import { AvatarImage } from '~/ui/pictures/AvatarImage';

interface MemberFaceProps {
  /** "" for a member without a portrait; undefined for somebody who is in no list, whom only his name tells apart. */
  face: string | undefined;
  name?: string;
  className: string;
}

/** A member looks the same wherever he turns up. */
export const MemberFace = ({ face, name, className }: MemberFaceProps) => (
  <AvatarImage
    className={className}
    src={face}
    name={name}
    fallbackChar=""
    fallbackSrc={face === undefined ? undefined : expertAvatar}
  />
);
