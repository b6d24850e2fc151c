export interface LineIconProps {
  /** Width and height in pixels. */
  size?: number;
  /** For what is switched on. */
  isFilled?: boolean;
  className?: string;
}

/**
 * Draws a path of a 24 by 24 box in the colour of the text beside it, which says what it means. For the drawings of
 * one subject; those that several screens share have a name in `Icon`.
 */
export const LineIcon = ({
  path,
  size = 20,
  isFilled = false,
  className,
}: LineIconProps & { path: string }) => (
  <svg
    className={className}
    width={size}
    height={size}
    viewBox="0 0 24 24"
    fill={isFilled ? 'currentColor' : 'none'}
    stroke="currentColor"
    strokeWidth="1.8"
    strokeLinecap="round"
    strokeLinejoin="round"
    aria-hidden="true"
    focusable="false"
  >
    <path d={path} />
  </svg>
);
