import { Icon } from '../icons/Icon';
import type { LineIconProps } from '../icons/LineIcon';

export const MenuIcon = (icon: LineIconProps) => (
  <Icon name="menu" size={24} data-header-icon="menu" {...icon} />
);

export const BackIcon = (icon: LineIconProps) => (
  <Icon name="back" size={24} data-header-icon="back" {...icon} />
);
