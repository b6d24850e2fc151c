import './start.css';
import { TopBanner, type TopBannerProps } from './TopBanner';

/** Stands where an advisor's digital human is about to greet. */
export const AssistantWelcomeSkeleton = (banner: TopBannerProps) => (
  <div
    className="new-home new-home--assistant orvex-assistant-welcome-skeleton"
    aria-busy
    data-testid="assistant-welcome-skeleton"
  >
    <TopBanner {...banner} />
    <div className="orvex-home-start" aria-hidden>
      <div className="orvex-home-start-greeting">
        <div className="orvex-home-avatar-button">
          <span className="orvex-home-start-avatar orvex-welcome-placeholder" />
        </div>
        <span className="orvex-welcome-skeleton-title orvex-welcome-placeholder" />
        <div className="orvex-welcome-skeleton-prompt">
          <span className="orvex-welcome-placeholder" />
          <span className="orvex-welcome-placeholder" />
          <span className="orvex-welcome-placeholder" />
        </div>
      </div>
    </div>
  </div>
);
