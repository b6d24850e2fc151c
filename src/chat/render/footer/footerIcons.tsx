import type { ReactNode } from 'react';

const icon = (picture: ReactNode) => (
  <svg viewBox="0 0 20 20" aria-hidden="true" focusable="false">
    {picture}
  </svg>
);

const thumb = (
  <>
    <path d="M6 8.5v8.3H3.4a.9.9 0 0 1-.9-.9V9.4c0-.5.4-.9.9-.9Z" />
    <path d="M6 8.5 9.3 2.3c1.3 0 2.3 1 2.3 2.3v2.7h4.2c1 0 1.8.9 1.7 1.9l-.9 6c-.1.9-.9 1.6-1.8 1.6H6" />
  </>
);

export const copyIcon = icon(
  <>
    <rect x="7" y="7" width="10" height="10.5" rx="2" />
    <path d="M13 4.5a2 2 0 0 0-2-2H5a2 2 0 0 0-2 2V11a2 2 0 0 0 2 2" />
  </>,
);

export const likeIcon = icon(<g className="is-filled">{thumb}</g>);

export const dislikeIcon = icon(
  <g className="is-filled" transform="rotate(180 10 10)">
    {thumb}
  </g>,
);

export const shareIcon = icon(
  <>
    <path d="M10 12.5V2.6M6.5 5.7 10 2.4l3.5 3.3" />
    <path d="M5.5 8.8H5a2 2 0 0 0-2 2v4.7a2 2 0 0 0 2 2h10a2 2 0 0 0 2-2v-4.7a2 2 0 0 0-2-2h-.5" />
  </>,
);

export const speakerIcon = icon(
  <>
    <path d="M3 7.8h2.8L10 4v12l-4.2-3.8H3Z" />
    <path d="M12.8 7.4a3.7 3.7 0 0 1 0 5.2M15.2 4.9a7.2 7.2 0 0 1 0 10.2" />
  </>,
);
