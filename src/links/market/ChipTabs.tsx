import type { ComponentProps } from 'react';
import { Tabs } from '~/ui/controls/Tabs';
import './ChipTabs.css';

/** Tabs below other tabs look like chips. */
export const ChipTabs = <Id extends string>(
  tabs: Omit<ComponentProps<typeof Tabs<Id>>, 'className' | 'tabClassName'>,
) => <Tabs {...tabs} className="chip-tabs" tabClassName="chip-tabs__chip" />;
