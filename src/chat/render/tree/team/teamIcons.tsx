const icon = (path: string) =>
  function TeamIcon() {
    return (
      <svg className="team-icon" viewBox="0 0 16 16" aria-hidden="true" focusable="false">
        <path d={path} />
      </svg>
    );
  };

export const ToolIcon = icon(
  'M9.8 2.6a3.6 3.6 0 0 0-3.5 4.9L2.4 11.4a1.6 1.6 0 0 0 2.2 2.2l3.9-3.9a3.6 3.6 0 0 0 4.7-4.4L11 7.4 9 7 8.6 5l2.1-2.2a3.6 3.6 0 0 0-.9-.2Z',
);
export const TeamIcon = icon(
  'M6 7.5a2.5 2.5 0 1 0 0-5 2.5 2.5 0 0 0 0 5ZM1.5 13.5v-.5a3.5 3.5 0 0 1 3.5-3.5h2A3.5 3.5 0 0 1 10.5 13v.5M10.5 2.8a2.5 2.5 0 0 1 0 4.4M12 9.7a3.5 3.5 0 0 1 2.5 3.3v.5',
);
export const SkillStarIcon = icon('M8 1.8 9.7 6.3 14.2 8 9.7 9.7 8 14.2 6.3 9.7 1.8 8l4.5-1.7Z');
export const FileIcon = icon(
  'M9.5 1.8H4.2a1 1 0 0 0-1 1v10.4a1 1 0 0 0 1 1h7.6a1 1 0 0 0 1-1V5ZM9.5 1.8V5h3.3M5.8 8.3h4.4M5.8 11h4.4',
);

/** The coordinator wears it. */
export function CrownIcon() {
  return (
    <svg className="team-crown" viewBox="0 0 16 16" aria-hidden="true" focusable="false">
      <path d="m2 5 3 2.5L8 3l3 4.5L14 5l-1.2 7.5H3.2Z" />
    </svg>
  );
}
