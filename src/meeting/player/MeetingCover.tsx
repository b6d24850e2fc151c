import { useState } from 'react';
import { Icon, type IconName } from '~/ui/icons/Icon';
import { OutsidePicture } from '~/ui/pictures/OutsidePicture';
import type { Meeting } from '../records/Meeting';
import './MeetingCover.css';
import { resolveMeetingCoverUrl } from './resolveMeetingCoverUrl';

interface MeetingCoverProps {
  meeting: Pick<Meeting, 'iconId' | 'title'>;
  /** In place of a picture that there isn't; else nothing is shown. */
  icon?: IconName;
}

/** The picture under which a meeting was announced. */
export function MeetingCover({ meeting: { iconId, title }, icon }: MeetingCoverProps) {
  const address = resolveMeetingCoverUrl(iconId);
  const [missing, setMissing] = useState('');
  if (!address || missing === address) return icon ? <Icon name={icon} size={30} /> : null;
  return (
    <OutsidePicture className="meeting-cover" src={address} alt={title} onError={() => setMissing(address)} />
  );
}
