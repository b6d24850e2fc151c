/*
 * Turns tab entries with translation keys into translated tabs, leaving the choice itself to the
 * parent.
 */
import { useTranslation } from 'react-i18next';
import { Tabs } from '~/ui/controls/Tabs';
import './RankTabs.css';

/**
 * Id is inferred from the caller's keys, so onChoose can only hand back one of the ids it knows.
 */
interface RankTabsProps<Id extends string> {
  label: string;
  tabs: readonly { key: Id; titleKey: string }[];
  chosen: Id;
  onChoose: (id: Id) => void;
}

/** Chooses by what a list of securities is ordered. */
export function RankTabs<Id extends string>({ label, tabs, chosen, onChoose }: RankTabsProps<Id>) {
  const { t } = useTranslation();
  return (
    <Tabs
      label={label}
      tabs={tabs.map(({ key, titleKey }) => ({ id: key, label: t(titleKey) }))}
      chosen={chosen}
      onChoose={onChoose}
      className="rank-tabs"
    />
  );
}
