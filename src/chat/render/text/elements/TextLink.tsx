/*
 * Turns a link of an answer into the element that suits its address: an entity, a chart, a file
 * card, a plain link, a table reference or a citation mark. The tests run from special to general
 * and the first match wins, so their order matters; what matches none keeps its words without a
 * link.
 */
import { use, type ReactNode } from 'react';
import { canPreviewInline } from '~/app/base/records/fileKinds';
import { decodeNerLink } from '~/app/base/links/nerLink';
import { isChartDataFile } from '~/app/net/projectFileUrl';
import { ChartFile } from './charts';
import { FileCard } from './FileCard';
import { CitationMarker } from './CitationMarker';
import { TextScopeContext } from './TextScope';

interface TextLinkProps {
  /** Has passed `safeAddress`. */
  address: string;
  children: ReactNode;
}

/** Where a link of an answer leads decides what it looks like; the text's tap handler opens it. */
export function TextLink({ address, children }: TextLinkProps) {
  const { itemContextId } = use(TextScopeContext);
  if (/^#?ner:/.test(address)) {
    const target = decodeNerLink(address);
    if (!target) return <span>{children}</span>;
    return (
      <a className="ner-item" href={address} data-entity-id={target.id} data-entity-type={target.type}>
        {children}
      </a>
    );
  }
  if (!address) return <span>{children}</span>;
  if (address === '#') return <span data-mylink="#">{children}</span>;
  if (isChartDataFile(address)) return <ChartFile address={address} contextId={itemContextId} />;
  // Must come before the `http` test, or a previewable file at a full web address would become an
  // ordinary link.
  if (canPreviewInline(address)) return <FileCard address={address}>{children}</FileCard>;
  if (address.includes('http')) {
    return (
      <a className="zoltlink" href={address} data-mylink={address}>
        {children}
      </a>
    );
  }
  if (address.includes('tableReference')) {
    return (
      <a className="tableReference" data-mylink={address}>
        {children}
      </a>
    );
  }
  // The mark replaces the link's words: `children` are not drawn.
  if (address.includes('localhosturl')) return <CitationMarker address={address} />;
  return <span>{children}</span>;
}
