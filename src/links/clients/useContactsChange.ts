import { useEffect, useEffectEvent, useRef } from 'react';
import { useReturn } from '~/ui/useReturn';
import { readContactsRevision } from '../contactsRevision';

const EVENTS = ['storage', 'orvex:contacts-changed'];

/** Calls `onChange` when another page, or the host, has changed something about the advisor's clients. */
export function useContactsChange(onChange: () => void): void {
  const known = useRef<string>(undefined);
  const compare = (isCertain = false) => {
    const revision = readContactsRevision();
    if (!isCertain && revision === known.current) return;
    known.current = revision;
    onChange();
  };
  const hear = useEffectEvent(({ type }: Event) => compare(type !== 'storage'));
  useEffect(() => {
    known.current = readContactsRevision();
    for (const name of EVENTS) window.addEventListener(name, hear);
    return () => {
      for (const name of EVENTS) window.removeEventListener(name, hear);
    };
  }, []);
  // Not every host lets its pages hear of each other's storage.
  useReturn(() => compare());
}
