import type { SVGProps } from 'react';

export interface LineIconProps extends Omit<SVGProps<SVGSVGElement>, 'path' | 'name'> {
  /** Width and height in pixels. */
  size?: number | string;
  /** For what is switched on. */
  isFilled?: boolean;
}

/**
 * Draws a path of a 24 by 24 box in the colour of the text beside it, which says what it means. For the drawings of
 * one subject; those that several screens share have a name in `Icon`.
 */
export const LineIcon = ({ path, size = 20, isFilled = false, ...svg }: LineIconProps & { path: string }) => (
  <svg
    width={size}
    height={size}
    viewBox="0 0 24 24"
    fill={isFilled ? 'currentColor' : 'none'}
    stroke="currentColor"
    strokeWidth="2"
    strokeLinecap="round"
    strokeLinejoin="round"
    aria-hidden="true"
    focusable="false"
    {...svg}
  >
    <path d={path} />
  </svg>
);
