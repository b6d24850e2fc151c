import { trackEvent } from '~/app/host/tracking/trackingAdapter';

type GuideEvent =
  'page-view' | 'type.click' | 'question.click' | 'custom-send' | 'reward.view' | 'reward.action';

/** What each event is about: target, its type and what happened to it. */
const targets: Record<GuideEvent, [id: string, type: string, event: string]> = {
  'page-view': ['tutorialPageView', 'page', 'status'],
  'type.click': ['selectWorkType', 'card', 'action'],
  'question.click': ['sendRecommendedQuestion', 'card', 'action'],
  'custom-send': ['sendCustomQuestion', 'button', 'action'],
  'reward.view': ['rewardPopupView', 'popup', 'status'],
  'reward.action': ['rewardPopupAction', 'button', 'action'],
};

function systemName(): string {
  if (/iPhone|iPad|iPod/.test(navigator.userAgent)) return 'iOS';
  return /Android/.test(navigator.userAgent) ? 'android' : 'unknown';
}

/** Reports what newcomers do, apart for the two guides that are being compared. */
export function trackGuide(event: GuideEvent, variant: 'A' | 'B', detail?: object): void {
  const [target_id, target_type, target_event] = targets[event];
  const isReward = event.startsWith('reward');
  trackEvent(`home.guide.${event}`, {
    app_name: 'zoltOrvex_app',
    function_name: isReward ? 'operationPopup' : 'onboarding',
    page_name: isReward ? 'operationActivityPopupView' : 'orvexTutorial',
    os: systemName(),
    abtest_group: variant === 'A' ? 'userA' : 'userB',
    target_id,
    target_type,
    target_event,
    ...(detail && { target_detail_info: JSON.stringify(detail) }),
  });
}
