import { Icon } from '~/ui/icons/Icon';

interface ViewActionIconProps {
  className?: string;
  /** Width and height in pixels. */
  size?: number | string;
}

/** There is something to look at. Answers may bring it as a node, so it takes nothing else from outside. */
export const ViewActionIcon = ({ className, size = 16 }: ViewActionIconProps) => (
  <Icon name="eye" size={size} className={className} />
);
