import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useQueryLanguageKey } from '~/market/data/client/useQueryLanguageKey';
import { useLoad } from '~/ui/load/useLoad';
import '../marketPanes.css';
import { QuoteCards } from '../QuoteCards';
import { RankTabs } from '../RankTabs';
import { EconomyCard } from './EconomyCard';
import {
  CHINA_ECONOMY_INDICATORS,
  type EconomyCountry,
  type EconomyIndicator,
  GLOBAL_ECONOMY_COUNTRIES,
  US_ECONOMY_INDICATORS,
} from './economyIndicators';
import { economicIndicators } from './loadEconomicIndicators';

interface EconomyCardsProps {
  items: readonly EconomyIndicator[];
  active: boolean;
}

function EconomyCards({ items, active }: EconomyCardsProps) {
  const isEnglish = useQueryLanguageKey();
  const ids = items.map(({ id }) => id).join();
  const { data } = useLoad(active && `${ids} ${isEnglish}`, () =>
    economicIndicators.get(ids, isEnglish ? 'EN' : 'CN'),
  );
  return items.map(({ id, name, nameEn }) => (
    <EconomyCard
      key={id}
      id={id}
      name={isEnglish ? nameEn : name}
      model={data?.find(({ indexCode }) => indexCode === id)}
      isEnglish={isEnglish}
    />
  ));
}

/** How the large economies do. */
export function EconomyPane({ active = true }: { active?: boolean }) {
  const { t } = useTranslation();
  const [country, setCountry] = useState<EconomyCountry>('japan');
  const world = t('stockHomeMarketEconomyGlobal');
  return (
    <div className="market-pane">
      <QuoteCards title={t('stockHomeMarketEconomyChina')}>
        <EconomyCards items={CHINA_ECONOMY_INDICATORS} active={active} />
      </QuoteCards>
      <QuoteCards title={t('stockHomeMarketEconomyUs')}>
        <EconomyCards items={US_ECONOMY_INDICATORS} active={active} />
      </QuoteCards>
      <QuoteCards
        title={world}
        choice={
          <RankTabs label={world} tabs={GLOBAL_ECONOMY_COUNTRIES} chosen={country} onChoose={setCountry} />
        }
      >
        {GLOBAL_ECONOMY_COUNTRIES.filter(({ key }) => key === country).map(({ key, items }) => (
          <EconomyCards key={key} items={items} active={active} />
        ))}
      </QuoteCards>
    </div>
  );
}
