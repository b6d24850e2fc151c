import { iconPaths } from './iconPaths';
import { LineIcon, type LineIconProps } from './LineIcon';

export type IconName = keyof typeof iconPaths;

/** A sign that several screens share. It needs words beside it, or a control that has a name. */
export const Icon = ({ name, ...icon }: LineIconProps & { name: IconName }) => (
  <LineIcon path={iconPaths[name]} {...icon} />
);
