import type { CodeInfo } from '../FormatMessage';

export interface ColumnFormat {
  /** Columns that the format reads besides its own. */
  dependencies: string[];
  /** Absent for a price, whose decimals are those of its security. */
  decimals?: number;
}

/** By quote type: segments of the catalog, or suffixes of codes. */
type Members = Record<string, (number | string)[]>;

export interface Categories {
  kinds: Members;
  regions: Members;
  exchanges: Members;
  /** By quote type, for securities that name no smallest step. */
  priceDecimals: Record<string, number | undefined>;
}

/** What the module's two configuration files say. */
export class FormatRules {
  private readonly kinds: Map<string, string>;
  private readonly regions: Map<string, string>;
  private readonly exchanges: Map<string, string>;

  constructor(
    private readonly categories: Categories,
    readonly formats: Record<string, ColumnFormat | undefined>,
  ) {
    this.kinds = typeByMember(categories.kinds);
    this.regions = typeByMember(categories.regions);
    this.exchanges = typeByMember(categories.exchanges);
  }

  /** A catalog ends in the security's kind; for shares, which have none of their own, its region counts. */
  typeOf({ catalog = '', zoltcode = '' }: CodeInfo): string | undefined {
    const segments = catalog.split('|').filter(Boolean);
    const suffix = zoltcode.slice(zoltcode.lastIndexOf('.') + 1).toUpperCase();
    return (
      this.kinds.get(segments[segments.length - 1]) ??
      this.regions.get(segments[0]) ??
      this.exchanges.get(suffix)
    );
  }

  priceDecimalsOf(security: CodeInfo): number | undefined {
    return this.categories.priceDecimals[this.typeOf(security) ?? ''];
  }
}

const typeByMember = (members: Members) =>
  new Map(Object.entries(members).flatMap(([type, list]) => list.map((member) => [String(member), type])));
