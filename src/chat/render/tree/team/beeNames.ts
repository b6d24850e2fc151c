import { translate } from '~/i18n/translate';
import bee1 from './bee1.svg';
import bee2 from './bee2.svg';
import bee4 from './bee4.svg';
import bee5 from './bee5.svg';
import bee6 from './bee6.svg';

const AVATARS = [bee1, bee2, bee4, bee5, bee6];
const NAME_COUNT = 9;

export const DEFAULT_BEE_AVATAR = bee1;

interface Bee {
  name: string;
  avatar: string;
}

/** An agent keeps its name and face until the page is loaded again, in every answer and every language. */
const bees = new Map<string, Bee>();

export function beeNameFor(agentId?: string): string {
  if (!agentId) return translate('a2a.agent_swarm.bee_name_0');
  let bee = bees.get(agentId);
  if (!bee) {
    const count = bees.size;
    bee = {
      name: translate(`a2a.agent_swarm.bee_name_${count % NAME_COUNT}`),
      avatar: AVATARS[count % AVATARS.length],
    };
    bees.set(agentId, bee);
  }
  return bee.name;
}

/** The face comes with the name: an agent that nobody has named yet wears the default one. */
export const beeAvatarFor = (agentId?: string): string =>
  bees.get(agentId ?? '')?.avatar ?? DEFAULT_BEE_AVATAR;
