import { useLinkAvatarUrl } from '~/chat/partners/useLinkAvatarUrl';
import { AvatarImage } from '~/ui/pictures/AvatarImage';
import './LinkClientAvatar.css';

interface LinkClientAvatarProps {
  url?: string;
  name: string;
}

/** A client's picture, wherever it lies, else the first letter of the name. */
export const LinkClientAvatar = ({ url, name }: LinkClientAvatarProps) => (
  <AvatarImage
    className="link-client-avatar"
    src={useLinkAvatarUrl(url)}
    name={name.trim().toUpperCase()}
    fallbackChar="#"
    isOutside
  />
);
