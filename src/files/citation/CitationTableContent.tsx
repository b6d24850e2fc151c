import { useMemo, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { stripHtmlTags } from '~/app/base/text/stripHtmlTags';
import type { CitedSource } from '~/chat/engine/store/A2AState';
import { EnhancedText } from '~/chat/render/text/EnhancedText';
import type { ReferenceItem } from '~/chat/render/text/sources/ReferenceItem';
import { resolveSourceLink } from '~/chat/render/text/sources/resolveSourceLink';
import './CitationTableContent.css';
import { CitationTableView } from './CitationTableView';
import type { TableOwner } from './loadCitationTable';

/** Within the highlighted passage a tap belongs to the passage. */
const withoutLinks = (markdown: string) => markdown.replace(/\[([^\]]*)\]\([^)]*\)/g, '$1');

function Excerpt({ url, start, end }: CitedSource) {
  const source = Object(url) as ReferenceItem;
  const content = source.content ?? '';
  const [from, to] = [Number(start) || 0, Number(end) || 0];
  const passage = withoutLinks(content.slice(from, to));
  const rest = content.slice(to);
  return (
    <li className="citation-excerpt">
      <button type="button" className="citation-excerpt__title" onClick={() => resolveSourceLink(source)}>
        {stripHtmlTags(source.text)}
      </button>
      <div className="citation-excerpt__text">
        <mark>{passage ? <EnhancedText text={passage} /> : '--'}</mark>
        {/^\s/.test(rest) && ' '}
        <EnhancedText text={rest} />
      </div>
    </li>
  );
}

/** The cited tables, each once, by their addresses. */
const tableAddresses = (groups: CitedSource[][]): string[] => [
  ...new Set(groups.flatMap(([span]) => (Object(span?.url) as { url?: string }).url ?? [])),
];

interface CitedTablesProps {
  addresses: string[];
  owners: Record<string, TableOwner>;
}

function CitedTables({ addresses, owners }: CitedTablesProps) {
  const { t } = useTranslation();
  const [chosen, setChosen] = useState(addresses[0]);
  const address = addresses.includes(chosen) ? chosen : addresses[0];
  return (
    <>
      {addresses.length > 1 && (
        <div className="citation-tables__tabs" role="tablist">
          {addresses.map((one, index) => (
            <button
              key={one}
              type="button"
              role="tab"
              aria-selected={one === address}
              onClick={() => setChosen(one)}
            >
              {t('Table')}
              {index + 1}
            </button>
          ))}
        </div>
      )}
      {address && <CitationTableView key={address} url={address} viewData={owners[address]} />}
    </>
  );
}

interface CitationTableContentProps {
  /** One group per citation; its first span is shown. */
  value?: CitedSource[][];
  flag?: 'NEWS' | 'Kesh';
  /** The answer that each table belongs to, by the table's address. */
  tableSources?: Record<string, TableOwner>;
}

/** What stands behind a citation: passages of documents, or tables. */
export function CitationTableContent({ value = [], flag, tableSources = {} }: CitationTableContentProps) {
  const addresses = useMemo(() => tableAddresses(value), [value]);
  if (flag !== 'NEWS') return <CitedTables addresses={addresses} owners={tableSources} />;
  return (
    <ul className="citation-excerpts">
      {value.map(([span], index) => span && <Excerpt key={index} {...span} />)}
    </ul>
  );
}
