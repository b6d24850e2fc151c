interface AssistantWelcomeSkeletonProps {
  showTopBanner?: boolean;
  onTopBannerClick?: () => void;
}

/** Stands where an advisor's digital human is about to greet. */
export function AssistantWelcomeSkeleton(_props: AssistantWelcomeSkeletonProps) {
  return <div className="new-home new-home--assistant" aria-busy data-testid="assistant-welcome-skeleton" />;
}
