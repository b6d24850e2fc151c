/*
 * Turns a kind of action and its translated label into the fields of a sheet entry, with an icon
 * looked up by kind and only deletion marked as dangerous.
 */
import { LineIcon } from '~/ui/icons/LineIcon';
import type { SheetChoice } from '~/ui/sheet/ActionSheet';

/**
 * Shared by two icons: `disable` is this same outline with a diagonal stroke added.
 */
const POWER = 'M12 3.5v8M7.2 6.2a8 8 0 1 0 9.6 0';

const paths = {
  use: 'M3 12a9 9 0 1 0 18 0a9 9 0 1 0-18 0M10 8.5v7l5.5-3.5Z',
  enable: POWER,
  edit: 'M4.5 19.5l1-4.5L16.5 4 20 7.5 9 18.5ZM14 6.5l3.5 3.5',
  schedule: 'M3 12a9 9 0 1 0 18 0a9 9 0 1 0-18 0M12 7v5l3 2',
  share:
    'M3.5 12a2.5 2.5 0 1 0 5 0a2.5 2.5 0 1 0-5 0M15.5 5.5a2.5 2.5 0 1 0 5 0a2.5 2.5 0 1 0-5 0M15.5 18.5a2.5 2.5 0 1 0 5 0a2.5 2.5 0 1 0-5 0M8.3 10.8l7.4-4.1M8.3 13.2l7.4 4.1',
  disable: `${POWER}M4 4l16 16`,
  delete: 'M4.5 7h15M9 7V4.5h6V7M6.5 7l.9 12.5h9.2L17.5 7M10 10.5v5.5M14 10.5v5.5',
};

/**
 * Taken from the icons, so a new action needs a path first.
 */
export type SkillActionKind = keyof typeof paths;

/** How a sheet names one thing to do with a skill. */
export const skillActionLabel = (
  kind: SkillActionKind,
  label: string,
): Pick<SheetChoice, 'id' | 'label' | 'picture' | 'danger'> => ({
  id: kind,
  label,
  picture: <LineIcon path={paths[kind]} />,
  danger: kind === 'delete',
});
