/*
 * Draws a round avatar and adds a crown when no picture was passed, which is how the coordinator
 * is told apart.
 */
import { useState } from 'react';
import assistantAvatar from '~/ui/pictures/assistantAvatar.svg';
import { DEFAULT_BEE_AVATAR } from './beeNames';
import './team.css';

/** The face of an agent; without one, that of the coordinator. */
export function TeamAvatar({ src }: { src?: string }) {
  // Never goes back to false while mounted. Should the default picture fail too, setting true
  // again changes nothing, so there is no loop.
  const [hasFailed, setHasFailed] = useState(false);
  return (
    <span className="team-avatar">
      <img
        src={hasFailed ? DEFAULT_BEE_AVATAR : (src ?? assistantAvatar)}
        alt=""
        referrerPolicy="no-referrer"
        onError={() => setHasFailed(true)}
      />
      {!src && (
        <svg className="team-crown" viewBox="0 0 16 16" aria-hidden="true" focusable="false">
          <path d="m2 5 3 2.5L8 3l3 4.5L14 5l-1.2 7.5H3.2Z" />
        </svg>
      )}
    </span>
  );
}
