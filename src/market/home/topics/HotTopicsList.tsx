interface HotTopicsListProps {
  active?: boolean;
  /** Grows when the tab that is open is tapped once more. */
  refreshKey?: number;
  /** In the market home. */
  embedded?: boolean;
}

/** What the market talks about. */
export function HotTopicsList(_props: HotTopicsListProps) {
  return null;
}
