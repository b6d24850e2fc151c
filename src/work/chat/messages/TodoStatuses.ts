import { createContext } from 'react';

/**
 * How far the to-dos of the chat are now, by their ids. Messages further back don't come anew with a change: they say how it
 * was when they were loaded.
 */
export const TodoStatuses = createContext<ReadonlyMap<string, string>>(new Map());
