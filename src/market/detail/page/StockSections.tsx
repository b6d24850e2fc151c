import type { ComponentType } from 'react';
import { businessSections } from '~/market/cards/business/sections';
import { capitalSections } from '~/market/cards/capital/sections';
import { cardComponents } from '~/market/cards/registry/cardComponents';
import { selectCardDescriptors } from '~/market/cards/registry/cardDescriptors';
import { cardHeights } from '~/market/cards/registry/cardHeights';
import { StockCardList } from '~/market/cards/registry/StockCardList';
import { securityMarketOf } from '~/market/data/calendar/securityKind';
import { lazyComponent } from '~/ui/lazyComponent';
import { DeferredSection } from '~/market/cards/frame/DeferredSection';
import type { SecurityQuote } from '../quote/SecurityQuote';
import { informationSections } from '../sections/sections';
import type { SectionProps, Sections } from '~/market/cards/frame/SectionProps';
import { stockSectionOrder } from './stockSectionOrder';

const sections: Sections = { ...informationSections, ...businessSections, ...capitalSections };

/** One component a section: a new one at each drawing would throw away what the last one has loaded. */
const components = new Map<string, ComponentType<SectionProps>>(
  Object.entries(sections).map(([key, { load }]) => [key, lazyComponent(load)]),
);

/** What the page's expert is told as soon as it is there. */
const NEEDED: readonly string[] = ['companyIntroduction', 'aiInsight'];

interface StockSectionsProps extends SectionProps {
  /** What the page itself reads of the quote. */
  quote: Partial<SecurityQuote>;
}

/** Everything below the price of a share, each part drawn when the reader comes near. */
export function StockSections({ quote, ...props }: StockSectionsProps) {
  const { zoltCode, catalog } = props;
  const market = securityMarketOf(catalog, zoltCode);
  const cards = selectCardDescriptors({ catalog, zoltCode }).filter(({ key }) => cardComponents[key]);

  return stockSectionOrder({ catalog, zoltCode }).map((key) => {
    const { markets, height } = sections[key] ?? {};
    const Section = markets && !markets.includes(market) ? undefined : components.get(key);
    const card = cards.find((descriptor) => descriptor.key === key);
    if (!Section && !card) return null;
    return (
      <DeferredSection
        key={`${zoltCode}:${key}`}
        height={height ?? (card && cardHeights[card.key])}
        isNeeded={NEEDED.includes(key)}
      >
        {() =>
          Section ? <Section {...props} /> : <StockCardList cardKey={card?.key} quote={quote} {...props} />
        }
      </DeferredSection>
    );
  });
}
