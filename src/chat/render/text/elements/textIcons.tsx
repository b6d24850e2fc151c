import type { ReactNode } from 'react';

const icon = (picture: ReactNode) =>
  function TextIcon() {
    return (
      <svg viewBox="0 0 24 24" className="text-icon" aria-hidden="true" focusable="false">
        {picture}
      </svg>
    );
  };

export const CopyIcon = icon(<path d="M9 9h10v11H9ZM5 15V4h10" />);
export const FileIcon = icon(<path d="M6 3h8l4 4v14H6ZM14 3v4h4M9 12h6M9 16h6" />);
