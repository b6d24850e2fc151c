import { createViewStore } from '~/app/base/createViewStore';

/** Whether a finished conversation is being replayed: until its end nothing else can be asked. */
export const revealState = createViewStore({ isActive: false });
