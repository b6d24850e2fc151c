/*
 * Keeps the guide's drawings as SVG fragments and puts the one asked for into a common svg frame.
 * The frame sets size, colour and line style, so the fragments hold nothing but shapes. It is
 * hidden from screen readers, so a button using it needs a text or label of its own.
 */
import type { ReactNode } from 'react';

/**
 * Shapes are drawn for a box of 24 by 24 units; at the default size of 18 one unit is 0.75 pixels.
 * Strokes as short as h.01 show up as dots because the frame rounds the line ends.
 */
const pictures = {
  /** A pie with one piece taken out. */
  fund: <path d="M21 15.5A9.5 9.5 0 1 1 8.5 3v9.500zM12.5 2.500a9 9 0 0 1 9 9h-9z" />,
  stock: <path d="m3 17 6-6 4 4 8-9M15 6h6v6" />,
  strategy: (
    <>
      <circle cx="12" cy="12" r="9" />
      <circle cx="12" cy="12" r="5" />
      <circle cx="12" cy="12" r="1.6" />
    </>
  ),
  industry: (
    <>
      <rect x="8.5" y="3" width="7" height="6" rx="1.5" />
      <rect x="2.5" y="15" width="7" height="6" rx="1.5" />
      <rect x="14.5" y="15" width="7" height="6" rx="1.5" />
      <path d="M12 9v3M6 15v-3h12v3" />
    </>
  ),
  commodityFx: <path d="M3 21h18M5 21V10M19 21V10M2.5 10 12 3l9.5 7zM10 21v-6h4v6" />,
  data: (
    <>
      <ellipse cx="12" cy="5.5" rx="8" ry="3" />
      <path d="M4 5.500v13c0 1.700 3.6 3 8 3s8-1.300 8-3v-13M4 12c0 1.700 3.6 3 8 3s8-1.300 8-3" />
    </>
  ),
  macroCredit: (
    <>
      <rect x="2.5" y="6" width="19" height="12" rx="2" />
      <circle cx="12" cy="12" r="2.6" />
      <path d="M6 12h.01M18 12h.01" />
    </>
  ),
  message: <path d="M21 11.500a8.5 8.5 0 0 1-12.300 7.600L3 21l1.900-5.700A8.5 8.5 0 1 1 21 11.500z" />,
  sparkle: <path d="M12 3c.8 5 4 8.200 9 9-5 .8-8.200 4-9 9-.8-5-4-8.200-9-9 5-.8 8.200-4 9-9z" />,
  layers: <path d="m12 3 9 4.800-9 4.800-9-4.800zM3 12.200l9 4.800 9-4.800M3 16.600l9 4.800 9-4.800" />,
  back: <path d="M20 12H4M10.5 5.5 4 12l6.5 6.5" />,
  refresh: (
    <path d="M20.5 4v5.500H15M3.5 20v-5.500H9M4.800 9A8 8 0 0 1 18 6l2.5 3.500M19.200 15A8 8 0 0 1 6 18l-2.5-3.5" />
  ),
} satisfies Record<string, ReactNode>;

/**
 * Taken from the keys above, which satisfies keeps exact, so a name without a drawing doesn't
 * compile.
 */
export type OnboardingIconName = keyof typeof pictures;

/** A line drawing in the colour of the text beside it. */
export const OnboardingIcon = ({ name, size = 18 }: { name: OnboardingIconName; size?: number }) => (
  <svg
    width={size}
    height={size}
    viewBox="0 0 24 24"
    fill="none"
    stroke="currentColor"
    strokeWidth="1.9"
    strokeLinecap="round"
    strokeLinejoin="round"
    aria-hidden="true"
    focusable="false"
    style={{ display: 'block', flex: 'none' }}
  >
    {pictures[name]}
  </svg>
);
