/*
 * Shows indicator cards for China, the US and one country chosen by tab. useIndicators runs once
 * per section: it joins the ids to one key, loads the models under it, and pairs each indicator
 * with the model of the same indexCode. The cards are there before their models, so the layout
 * does not wait for a reply. Choosing a country changes the ids of the third section and gives the
 * first two another try if they are empty.
 */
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

/** What is known about these indicators. */
function useIndicators(items: readonly EconomyIndicator[], active: boolean) {
  const isEnglish = useQueryLanguageKey();
  // A string compares by content, so the same indicators give the same key in each render.
  const ids = items.map(({ id }) => id).join();
  const { data, retry } = useLoad(active && ids, () => economicIndicators.get(ids, isEnglish ? 'EN' : 'CN'));
  const cards = items.map(({ id, name, nameEn }) => (
    <EconomyCard
      key={id}
      id={id}
      name={isEnglish ? nameEn : name}
      model={data?.find(({ indexCode }) => indexCode === id)}
      isEnglish={isEnglish}
    />
  ));
  const askAgain = () => {
    // An empty reply is asked for again like a missing one; loaded data is left alone.
    if (!data?.length) retry();
  };
  return { cards, askAgain };
}

/** How the large economies do. */
export function EconomyPane({ active = true }: { active?: boolean }) {
  const { t } = useTranslation();
  const [country, setCountry] = useState<EconomyCountry>('japan');
  const { items } =
    GLOBAL_ECONOMY_COUNTRIES.find(({ key }) => key === country) ?? GLOBAL_ECONOMY_COUNTRIES[0];
  // These are hook calls, whose number and order must stay fixed, so a new country changes an
  // argument and not the count of calls.
  const [china, america, chosen] = [
    useIndicators(CHINA_ECONOMY_INDICATORS, active),
    useIndicators(US_ECONOMY_INDICATORS, active),
    useIndicators(items, active),
  ];
  const chooseCountry = (key: EconomyCountry) => {
    setCountry(key);
    // What failed before may come now.
    china.askAgain();
    america.askAgain();
  };
  const world = t('stockHomeMarketEconomyGlobal');
  return (
    <div className="market-pane">
      <QuoteCards title={t('stockHomeMarketEconomyChina')}>{china.cards}</QuoteCards>
      <QuoteCards title={t('stockHomeMarketEconomyUs')}>{america.cards}</QuoteCards>
      <QuoteCards
        title={world}
        choice={
          <RankTabs label={world} tabs={GLOBAL_ECONOMY_COUNTRIES} chosen={country} onChoose={chooseCountry} />
        }
      >
        {chosen.cards}
      </QuoteCards>
    </div>
  );
}
