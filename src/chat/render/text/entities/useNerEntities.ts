import { useEffect, useMemo, useState, type RefObject } from 'react';
import { useLocation } from 'react-router';
import { resolveSessionId } from '~/app/net/resolveSessionId';
import { whenNear } from '~/ui/whenNear';
import { entitiesOf, type NerList } from './NerEntity';
import { nerQueue } from './nerQueue';

/** Recognition begins a little before the text comes into view. */
const MARGIN = 100;

const noEntities: NerList = [];

const fits = (text: string, nerList: NerList = noEntities) =>
  nerList.length > 0 &&
  text
    .split('\n')
    .filter((line) => line.trim())
    .some((line, position) => entitiesOf(line, nerList[position]).length > 0);

interface NerRequest {
  text: string;
  taskState?: string;
  /** This text is the one whose names become links. */
  isEligible: boolean;
  /** Tells apart equal texts of different answers. */
  identity: string;
  /** What the agent recognised itself. */
  nerList?: NerList;
  box: RefObject<Element | null>;
}

/** The securities that a text names: as the agent says, else as the recognition service does. */
export function useNerEntities({ text, taskState, isEligible, identity, nerList, box }: NerRequest): NerList {
  const { pathname } = useLocation();
  const [found, setFound] = useState({ key: '', entities: noEntities });
  const isFinal = isEligible && taskState === 'completed' && !!text.trim();
  const isGiven = useMemo(() => taskState !== 'working' && fits(text, nerList), [taskState, text, nerList]);
  const isWanted = isFinal && !isGiven && /^\/zoltGPT(\/|$)/.test(pathname);
  const scope = isWanted ? resolveSessionId() : '';
  const key = isWanted ? JSON.stringify([scope, identity, text]) : '';

  useEffect(() => {
    if (!scope) return undefined;
    let unsubscribe = () => undefined as void;
    const forget = whenNear(box.current, MARGIN, () => {
      unsubscribe = nerQueue.subscribe(scope, text, (entities) => {
        if (scope === resolveSessionId()) setFound({ key, entities });
      });
    });
    return () => {
      forget();
      unsubscribe();
    };
  }, [scope, key, text, box]);

  if (isGiven) return nerList!;
  return key && found.key === key ? found.entities : noEntities;
}
