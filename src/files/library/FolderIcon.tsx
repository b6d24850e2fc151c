import './FolderIcon.css';

/** As large as the sheets of paper that stand for files. */
export const FolderIcon = () => (
  <svg className="orvex-files__folder" viewBox="0 0 32 32" aria-hidden="true" focusable="false">
    <path fill="#f0a92e" d="M3 8a2 2 0 0 1 2-2h8l3 3h11a2 2 0 0 1 2 2v3H3Z" />
    <path fill="#ffc65c" d="M3 12h26v12a2 2 0 0 1-2 2H5a2 2 0 0 1-2-2Z" />
  </svg>
);
