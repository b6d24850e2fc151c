interface HoldingsTabProps {
  active?: boolean;
}

/** What the reader's portfolios are worth. */
export function HoldingsTab(_props: HoldingsTabProps) {
  return null;
}
