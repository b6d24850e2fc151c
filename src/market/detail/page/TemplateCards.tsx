import type { ComponentType } from 'react';
import { capitalSections } from '~/market/cards/capital/sections';
import { cardComponents } from '~/market/cards/registry/cardComponents';
import { type CardKey, selectCardDescriptors } from '~/market/cards/registry/cardDescriptors';
import { cardHeights } from '~/market/cards/registry/cardHeights';
import { StockCardList } from '~/market/cards/registry/StockCardList';
import {
  fundTemplateOf,
  indexMoversVariant,
  isCommodityTemplate,
  isFundTemplate,
  isIndexTemplate,
  type SecurityTemplateType,
} from '~/market/data/calendar/securityKind';
import { lazyComponent } from '~/ui/lazyComponent';
import { DeferredSection } from '~/market/cards/frame/DeferredSection';
import type { SecurityQuote } from '../quote/SecurityQuote';
import { informationSections } from '../sections/sections';
import type { SectionProps } from '~/market/cards/frame/SectionProps';

const IndexTopMovers = lazyComponent(() =>
  import('../sections/movers/IndexTopMovers').then((m) => m.IndexTopMovers),
);
const none = async () => () => null;
const InfoBoard = lazyComponent<SectionProps>(informationSections.news?.load ?? none);
const MoneyFlow = lazyComponent<SectionProps>(capitalSections.moneyFlow?.load ?? none);

const FUND_CARDS: readonly (CardKey | ComponentType<SectionProps>)[] = [
  'etfTodaySubscriptionRedemption',
  'etfComponentPriceChange',
  'etfSameUnderlying',
  MoneyFlow,
  'etfShareChanges',
  'etfTopTenHolders',
  'fundPerformance',
  'fundFeaturedData',
  'fundBacktest',
  'fundHoldings',
  'fundProfile',
  'fundManager',
  'fundCompany',
  'fundAnnouncement',
  'fundTradingRules',
  'etfHolderStructure',
  'etfBasicInfo',
  'etfMustReadAnnouncement',
];
const INDEX_CARDS: readonly CardKey[] = [
  'indexBaseInfo',
  'indexEarningsForecast',
  'indexRewards',
  'indexHistoryPEPB',
];
const COMMODITY_CARDS: readonly CardKey[] = [
  'commoditySeatLongShort',
  'commodityTop20Holdings',
  'commodityRelatedAssets',
  'commoditySameProductContracts',
];

interface TemplateCardsProps extends SectionProps {
  template: SecurityTemplateType;
  quote: Partial<SecurityQuote>;
}

/** The cards of an index, a fund or a commodity, in their order. */
export function TemplateCards({ template, quote, ...props }: TemplateCardsProps) {
  const { zoltCode, catalog, onSecurityClick } = props;
  const suited = selectCardDescriptors({ catalog, zoltCode }).map(({ key }) => key);
  const isTraded = isFundTemplate(template) && fundTemplateOf(catalog, zoltCode) === 'fund_trade';
  const isIndex = isIndexTemplate(template);
  const cards = isIndex ? INDEX_CARDS : isCommodityTemplate(template) ? COMMODITY_CARDS : FUND_CARDS;

  return (
    <>
      {isIndex && (
        <DeferredSection height={560}>
          {() => (
            <IndexTopMovers
              zoltCode={zoltCode}
              variant={indexMoversVariant(zoltCode)}
              onSelect={onSecurityClick}
            />
          )}
        </DeferredSection>
      )}
      {!isFundTemplate(template) && (
        <DeferredSection height={480}>{() => <InfoBoard {...props} />}</DeferredSection>
      )}
      {cards.map((card) => {
        if (typeof card !== 'string') {
          const Section = card;
          return (
            isTraded && (
              <DeferredSection key={`${zoltCode}:section`} height={capitalSections.moneyFlow?.height}>
                {() => <Section {...props} />}
              </DeferredSection>
            )
          );
        }
        if (!suited.includes(card) || !cardComponents[card]) return null;
        return (
          <DeferredSection key={`${zoltCode}:${card}`} height={cardHeights[card]}>
            {() => <StockCardList cardKey={card} quote={quote} {...props} />}
          </DeferredSection>
        );
      })}
    </>
  );
}
