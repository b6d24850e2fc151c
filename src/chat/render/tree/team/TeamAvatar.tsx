import { useState } from 'react';
import assistantAvatar from '~/ui/pictures/assistantAvatar.svg';
import { DEFAULT_BEE_AVATAR } from './beeNames';
import { CrownIcon } from './teamIcons';
import './team.css';

/** The face of an agent; without one, that of the coordinator. */
export function TeamAvatar({ src }: { src?: string }) {
  const [hasFailed, setHasFailed] = useState(false);
  return (
    <span className="team-avatar">
      <img
        src={hasFailed ? DEFAULT_BEE_AVATAR : (src ?? assistantAvatar)}
        alt=""
        onError={() => setHasFailed(true)}
      />
      {!src && <CrownIcon />}
    </span>
  );
}
