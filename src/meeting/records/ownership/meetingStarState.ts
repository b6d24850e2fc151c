import { beijingInstant } from '../beijingTime';
import type { Meeting } from '../Meeting';

/** The part of a meeting that its star depends on. */
export type StarredMeeting = Pick<Meeting, 'currentState' | 'startTime' | 'isSubscribed' | 'isFavorite'>;

export interface StarFlags {
  starred: boolean;
  /** Stands among the booked ones, or among the favourites. */
  inBooked: boolean;
  inFavorites: boolean;
}

/** One star shows both: a subscription, and the mark of a favourite. */
export const isMeetingStarred = ({
  currentState,
  isSubscribed,
  isFavorite,
}: Partial<StarredMeeting>): boolean => !!isSubscribed || (currentState !== 1 && !!isFavorite);

/** A subscription moves from the booked ones to the favourites when its meeting begins. */
export function meetingStarFlags(meeting: Partial<StarredMeeting>): StarFlags {
  const { currentState, startTime = '', isSubscribed, isFavorite } = meeting;
  const starred = isMeetingStarred(meeting);
  const hasBegun =
    currentState === 2 ||
    currentState === 3 ||
    (currentState !== 1 && beijingInstant(startTime) < Date.now());
  return {
    starred,
    inBooked: !!isSubscribed && !hasBegun,
    inFavorites: hasBegun ? starred : !!isFavorite && !isSubscribed,
  };
}

export interface StarAction {
  type: 'subscription' | 'favorite';
  value: boolean;
}

export interface StarTogglePlan {
  /** In the order in which the service is to be told. */
  actions: StarAction[];
  /** What the meeting is once all have succeeded. */
  next: Pick<Meeting, 'isSubscribed' | 'isFavorite'>;
}

/** What a tap on the star means. */
export function planStarToggle(meeting: Partial<StarredMeeting>): StarTogglePlan {
  const subscription = (value: boolean): StarAction => ({ type: 'subscription', value });
  const favorite = (value: boolean): StarAction => ({ type: 'favorite', value });
  if (isMeetingStarred(meeting)) {
    return {
      actions: [
        ...(meeting.isSubscribed ? [subscription(false)] : []),
        ...(meeting.isFavorite ? [favorite(false)] : []),
      ],
      next: { isSubscribed: false, isFavorite: false },
    };
  }
  const isBookable = meeting.currentState === 1;
  return {
    actions: [...(isBookable ? [subscription(true)] : []), favorite(true)],
    next: { isSubscribed: isBookable, isFavorite: true },
  };
}

interface StarService {
  setSubscription: (value: boolean) => Promise<unknown>;
  setFavorite: (value: boolean) => Promise<unknown>;
}

/**
 * Carries out a plan. When a step fails those before it are taken back as well as can be, so that the meeting is what
 * it was; the failure goes to the caller.
 */
export async function runStarActions(actions: readonly StarAction[], service: StarService): Promise<void> {
  const set = ({ type, value }: StarAction) =>
    type === 'subscription' ? service.setSubscription(value) : service.setFavorite(value);
  const done: StarAction[] = [];
  try {
    for (const action of actions) {
      await set(action);
      done.unshift(action);
    }
  } catch (error) {
    for (const { type, value } of done) await set({ type, value: !value }).catch(() => undefined);
    throw error;
  }
}
