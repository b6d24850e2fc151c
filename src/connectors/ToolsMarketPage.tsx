/*
 * Draws the tabs of the market, the filter chips and the chosen section. The address holds the
 * section and the connector filter: show() rewrites the query, and the next render reads both back
 * from it through oneOf(). The skill category is the exception and lives in the SkillSquare
 * context. Each section's code comes through a dynamic import, with a spinner in its place
 * meanwhile.
 */
import { useTranslation } from 'react-i18next';
import { useSearchParams } from 'react-router';
import { useLeavePage } from '~/app/host/navigation/useLeavePage';
import { useSkillSquare } from '~/skills/square/SkillSquareContext';
import { Tabs } from '~/ui/controls/Tabs';
import { HeaderPage } from '~/ui/header/HeaderPage';
import { lazyComponent } from '~/ui/lazyComponent';
import { LazyPart } from '~/ui/load/LazyPart';
import { Spinner } from '~/ui/Spinner';
import type { ConnectorFilter } from './ConnectorsPanel';
import { FilterChips } from './FilterChips';
import './ToolsMarketPage.css';

declare global {
  interface Window {
    /** Set by the host when its menu has opened the market. */
    __orvexToolsMarketShortcut?: boolean;
  }
}

const ExpertsPage = lazyComponent(() => import('~/work/experts/ExpertsPage').then((m) => m.ExpertsPage));
const SkillSquarePage = lazyComponent(() =>
  import('~/skills/square/SkillSquarePage').then((m) => m.SkillSquarePage),
);
const ConnectorsPanel = lazyComponent(() => import('./ConnectorsPanel').then((m) => m.ConnectorsPanel));

type Section = 'experts' | 'skills' | 'connectors';

/**
 * Values from the address can be anything, so an unknown or absent one becomes `other`:
 * ?section=abc gives 'experts'. The default needn't be listed among the values for the same
 * reason.
 */
const oneOf = <Value extends string>(values: readonly Value[], value: string | null, other: Value): Value =>
  values.find((one) => one === value) ?? other;

/** What can be added to the assistant: people, skills and sources. */
export function ToolsMarketPage() {
  const { t } = useTranslation();
  const { activeKey, setActiveKey, tabItems } = useSkillSquare();
  const [query, setQuery] = useSearchParams();
  const leavePage = useLeavePage();
  // Either mark brings the back button. The one in the query has to survive each change of tab,
  // which show() takes care of.
  const isShortcut = window.__orvexToolsMarketShortcut === true || query.get('orvexMenuShortcut') === '1';
  const section = oneOf<Section>(['skills', 'connectors'], query.get('section'), 'experts');
  const filter = oneOf<ConnectorFilter>(['connected', 'media'], query.get('filter'), 'all');
  // Replaces the whole query, so what isn't named is dropped: going from
  // ?section=connectors&filter=media to skills leaves ?section=skills. Spreading false adds
  // nothing. With `replace`, switching tabs leaves no trail of history entries to step back
  // through.
  const show = (next: { section?: Section; filter?: ConnectorFilter }) =>
    setQuery({ ...(isShortcut && { orvexMenuShortcut: '1' }), ...next }, { replace: true });

  const sections = [
    { id: 'experts', label: t('MyMenuExpertsTitle') },
    { id: 'skills', label: t('MyMenuSkillsTitle') },
    { id: 'connectors', label: t('connectors.mobile.title') },
  ] as const;
  // Choosing 'all' writes no filter to the address, as oneOf() falls back to it.
  const filters = (['all', 'connected', 'media'] as const).map((id) => ({
    id,
    label: t(`connectors.mobile.${id}`),
  }));
  return (
    <HeaderPage
      title={t('MyMenuToolsTitle')}
      onBack={leavePage}
      showBack={isShortcut}
      nativeMode="full"
      className="tools-market"
    >
      <Tabs
        className="tools-market__tabs"
        label={t('MyMenuToolsTitle')}
        tabs={sections}
        chosen={section}
        onChoose={(id) => show(id === 'experts' ? {} : { section: id })}
      />
      {section === 'skills' && (
        <FilterChips
          label={t('work.skillCategory')}
          options={tabItems}
          chosen={activeKey}
          onChoose={setActiveKey}
        />
      )}
      {section === 'connectors' && (
        <FilterChips
          label={t('connectors.mobile.filter')}
          options={filters}
          chosen={filter}
          onChoose={(id) => show({ section, ...(id !== 'all' && { filter: id }) })}
        />
      )}
      <section
        className={`tools-market__content is-${section}`}
        aria-label={sections.find(({ id }) => id === section)?.label}
      >
        <LazyPart key={section} placeholder={<Spinner />}>
          {section === 'experts' && <ExpertsPage embedded />}
          {section === 'skills' && <SkillSquarePage />}
          {section === 'connectors' && <ConnectorsPanel filter={filter} />}
        </LazyPart>
      </section>
    </HeaderPage>
  );
}
