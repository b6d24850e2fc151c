import type { ComponentType } from 'react';
import type { SecurityMarket } from '~/market/data/calendar/securityKind';
import type { StockSectionKey } from '~/market/detail/page/stockSectionOrder';

/** A document that a section or card lists. */
export interface SectionItem {
  documentId?: string;
  title?: string;
  dateLabel?: string;
  publishTime?: string | number;
  documentType?: string;
  content?: string;
  summary?: string;
  attachmentCount?: number;
  attachments?: readonly unknown[];
}

export type SectionItemKind = 'news' | 'commodity-news' | 'event' | 'report' | 'announcement';

/** What every section of a security's page is given; what the page loads for several lies in its context. */
export interface SectionProps {
  zoltCode: string;
  /** The quote's, in capitals. */
  marketType: string;
  catalog: string;
  onItemClick: (item: SectionItem, kind?: SectionItemKind) => void;
  onSecurityClick: (zoltCode: string) => void;
}

interface Section {
  /** Its code, which comes once the reader is near. */
  load: () => Promise<ComponentType<SectionProps>>;
  /** Where it shows; without them, everywhere. */
  markets?: readonly SecurityMarket[];
  /** Of the section as it usually is, in pixels. */
  height?: number;
}

/** The sections of one folder. Their keys alone decide where they stand. */
export type Sections = Partial<Record<StockSectionKey, Section>>;
