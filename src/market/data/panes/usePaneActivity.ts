import { createContext, useContext } from 'react';

export const PaneActivityContext = createContext(true);

/** Whether the pane around this part shows. */
export const usePaneActivity = (): boolean => useContext(PaneActivityContext);
