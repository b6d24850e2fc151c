interface MarketOverviewPaneProps {
  active?: boolean;
}

/** The Chinese market at a glance. */
export function MarketOverviewPane(_props: MarketOverviewPaneProps) {
  return null;
}
