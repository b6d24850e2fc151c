/*
 * Draws line icons by handing path data to LineIcon, which gets the stroke width and class name
 * from the caller. All but the tick let the caller set the width. The round signs share one
 * circle, put in front of their own strokes.
 */
import { LineIcon } from '~/ui/icons/LineIcon';

interface AccountIconProps {
  className?: string;
  strokeWidth?: number;
}

/**
 * Starts with an absolute M, so it can follow another path in the same string.
 */
const STAR = 'M12 7.4l1.4 2.9 3.2.4-2.3 2.2.6 3.2-2.9-1.6-2.9 1.6.6-3.2-2.3-2.2 3.2-.4Z';
/**
 * Two half circles of radius 9, from 3 to 21 and back, around the centre 12, 12.
 */
const CIRCLE = 'M3 12a9 9 0 1 0 18 0a9 9 0 1 0-18 0';

/** The signs of the user's own corner: points, rewards and what is to be done for them. */
export const AccountIconSet = {
  // The strokes of length .01 are dots, which take their size from round line ends.
  CalendarIcon: ({ strokeWidth = 1.7, className }: AccountIconProps) => (
    <LineIcon
      path="M5.5 5h13A1.5 1.5 0 0 1 20 6.5v12a1.5 1.5 0 0 1-1.5 1.5h-13A1.5 1.5 0 0 1 4 18.5v-12A1.5 1.5 0 0 1 5.5 5ZM8 3v4M16 3v4M4 10h16M8 13.5h.01M12 13.5h.01M16 13.5h.01M8 16.8h.01M12 16.8h.01"
      strokeWidth={strokeWidth}
      className={className}
    />
  ),
  GiftIcon: ({ strokeWidth = 1.7, className }: AccountIconProps) => (
    <LineIcon
      path="M4 8.5h16v4H4ZM5.5 12.5h13V20h-13ZM12 8.5V20M12 8.5C9.5 8.5 7.5 7.6 7.5 5.8c0-1 .8-1.8 1.8-1.8C11 4 12 6 12 8.5ZM12 8.5c2.5 0 4.5-.9 4.5-2.7 0-1-.8-1.8-1.8-1.8C13 4 12 6 12 8.5Z"
      strokeWidth={strokeWidth}
      className={className}
    />
  ),
  // Butt ends and mitred joins keep the tips of the stars sharp.
  SparkleIcon: ({ strokeWidth = 1.7, className }: AccountIconProps) => (
    <LineIcon
      path="M10.5 4 12 9.5l5.5 1.5-5.5 1.5-1.5 5.5L9 12.5 3.5 11 9 9.5ZM18.5 15l.8 2.2 2.2.8-2.2.8-.8 2.2-.8-2.2-2.2-.8 2.2-.8Z"
      strokeWidth={strokeWidth}
      strokeLinecap="butt"
      strokeLinejoin="miter"
      className={className}
    />
  ),
  BadgeStarIcon: ({ strokeWidth = 2, className }: AccountIconProps) => (
    <LineIcon path={CIRCLE + STAR} strokeWidth={strokeWidth} className={className} />
  ),
  SparklesIcon: ({ strokeWidth = 2, className }: AccountIconProps) => (
    <LineIcon
      path="M11 4.5 13 10l5.5 2-5.5 2-2 5.5L9 14l-5.5-2L9 10ZM19 3.5v4M17 5.5h4M19.5 18.5h.01"
      strokeWidth={strokeWidth}
      className={className}
    />
  ),
  InfoIcon: ({ strokeWidth = 2, className }: AccountIconProps) => (
    <LineIcon path={`${CIRCLE}M12 11v5M12 8v.01`} strokeWidth={strokeWidth} className={className} />
  ),
  // Has a fixed width of 3; its props leave strokeWidth out, so passing one is a type error.
  CheckIcon: ({ className }: Pick<AccountIconProps, 'className'>) => (
    <LineIcon path="m5 12.5 4.5 4.5L19 7.5" strokeWidth={3} className={className} />
  ),
};
