import { Tabs } from '~/ui/controls/Tabs';
import './CardTabs.css';

export interface CardTab<Key extends string | number = string | number> {
  key: Key;
  label: string;
}

interface CardTabsProps<Key extends string | number> {
  items?: readonly CardTab<Key>[];
  /** The active tab's key. */
  value?: Key;
  onChange?: (key: Key) => void;
  ariaLabel?: string;
}

/** So many fit beside each other. */
const STATIC_TABS = 4;

/** The views of one card. */
export function CardTabs<Key extends string | number>({
  items = [],
  value,
  onChange,
  ariaLabel = '',
}: CardTabsProps<Key>) {
  if (!items.length) return null;
  return (
    <Tabs
      label={ariaLabel}
      // Keys may be numbers; a tab's place tells it as well.
      tabs={items.map(({ label }, position) => ({ id: String(position), label }))}
      chosen={String(items.findIndex(({ key }) => key === value))}
      onChoose={(position) => onChange?.(items[Number(position)].key)}
      className={`orvex-assets-stock-detail__card-tabs ${items.length > STATIC_TABS ? 'is-scrollable' : 'is-static'}`}
    />
  );
}
