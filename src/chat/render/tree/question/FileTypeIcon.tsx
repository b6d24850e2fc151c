import './QuestionFileItem.css';

const COLOURS: Record<string, string> = {
  PDF: '#e5484d',
  DOC: '#2b6fe3',
  DOCX: '#2b6fe3',
  WEB: '#0596b3',
  HTML: '#0596b3',
  HTM: '#0596b3',
  TABLE: '#22915b',
  SLIDES: '#dd6b20',
  PICTURE: '#8458d6',
};

const SIGNS: Record<string, string> = {
  PDF: 'M7.5 23v-6h1.7a1.7 1.7 0 0 1 0 3.4H7.5M14 17v6h1.2a2.3 2.3 0 0 0 2.3-2.3v-1.4a2.3 2.3 0 0 0-2.3-2.3ZM21 23v-6h3.5M21 20h2.8',
  DOC: 'm10 16.5 1.9 6L16 17l4.1 5.5 1.9-6',
  TABLE: 'M9 15h14v9.5H9ZM9 19.7h14M14 15v9.5',
  SLIDES: 'M8.5 14.5h15M10 14.5v7h12v-7M16 21.5v3M13 25l3-2 3 2',
  PICTURE: 'm8.5 24 4.8-6 3.4 4 2.3-2.5 4.5 4.5ZM20 15.5v.01',
  WEB: 'M16 14.2a5 5 0 1 0 0 10 5 5 0 0 0 0-10Zm-5 5h10M16 14.2c-3 3.2-3 6.8 0 10 3-3.2 3-6.8 0-10',
};

const GENERIC_SIGN = 'M10.5 16.5h11M10.5 20h11M10.5 23.5h7';

/** A sheet of paper that tells what kind of document it is. */
export function FileTypeIcon({ type }: { type: string }) {
  const sign = SIGNS[type.replace(/^(HTML|HTM)$/, 'WEB').replace('DOCX', 'DOC')] ?? GENERIC_SIGN;
  return (
    <svg className="doc-item__icon" viewBox="0 0 32 32" aria-hidden="true" focusable="false">
      <path
        fill={COLOURS[type] ?? '#8a93a3'}
        d="M7 2h12l8 8v17a3 3 0 0 1-3 3H7a3 3 0 0 1-3-3V5a3 3 0 0 1 3-3Z"
      />
      <path fill="#fff" opacity=".45" d="M19 2v6a2 2 0 0 0 2 2h6Z" />
      <path
        fill="none"
        stroke="#fff"
        strokeWidth="1.5"
        strokeLinecap="round"
        strokeLinejoin="round"
        d={sign}
      />
    </svg>
  );
}
