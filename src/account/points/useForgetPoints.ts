import { useEffect } from 'react';
import { forgetPoints } from './forgetPoints';

/** For screens on which one gains points: whoever leaves them sees the new ones everywhere. */
export const useForgetPoints = (): void => useEffect(() => forgetPoints, []);
