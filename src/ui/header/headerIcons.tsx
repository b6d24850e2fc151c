import type { SVGProps } from 'react';

function HeaderIcon({ name, path, ...rest }: SVGProps<SVGSVGElement> & { name: string; path: string }) {
  return (
    <svg
      width="24"
      height="24"
      viewBox="0 0 24 24"
      fill="none"
      stroke="currentColor"
      strokeWidth="1.8"
      strokeLinecap="round"
      strokeLinejoin="round"
      focusable="false"
      aria-hidden="true"
      data-header-icon={name}
      {...rest}
    >
      <path d={path} />
    </svg>
  );
}

export const MenuIcon = (props: SVGProps<SVGSVGElement>) => (
  <HeaderIcon name="menu" path="M4 8.5h16M4 15.5h10" {...props} />
);

export const BackIcon = (props: SVGProps<SVGSVGElement>) => (
  <HeaderIcon name="back" path="M14.5 5l-7 7 7 7" {...props} />
);
