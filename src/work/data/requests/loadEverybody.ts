import { forAccount } from '~/app/net/forAccount';
import { workApi } from './workApi';

const everybody = forAccount(() => workApi.agents(), { minutes: 1 });

/** All experts whom the user may work with; several parts of a screen ask at once. */
export const loadEverybody = () => everybody.get();
