import type { ReactNode } from 'react';
import { lineIcon } from '~/ui/lineIcon';

const icon = (picture: ReactNode, size = 18) => lineIcon(picture, size, 1.8);

export const QuoteIcon = icon(
  <path d="M9.5 6.5C6.5 7.6 5 9.8 5 13v4h5v-5H7M18.5 6.5c-3 1.1-4.5 3.3-4.5 6.5v4h5v-5h-3" />,
);
export const TickIcon = icon(<path d="m5 12.5 4.5 4.5L19 7.5" />);
export const ArcIcon = icon(<path d="M12 3a9 9 0 1 1-9 9" />);
export const OpenOutsideIcon = icon(
  <path d="M13 5h6v6M19 5l-8.5 8.5M10 5H6a1 1 0 0 0-1 1v12a1 1 0 0 0 1 1h12a1 1 0 0 0 1-1v-4" />,
);
export const DownloadIcon = icon(<path d="M12 4v11M7.5 10.5 12 15l4.5-4.5M5 19.5h14" />);
export const CopyIcon = icon(<path d="M9 9h10v11H9ZM5 15V4h10" />, 16);
export const FileIcon = icon(<path d="M6 3h8l4 4v14H6ZM14 3v4h4M9 12h6M9 16h6" />, 16);
