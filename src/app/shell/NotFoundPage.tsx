import { useStepBack } from '~/app/host/navigation/useStepBack';
import { useHostLeftButton } from '~/ui/header/useRouteAppHeader';
import { StatusPanel } from '~/ui/StatusPanel';

/** The address may come from a foreign link, so the text is the same for everyone. */
export function NotFoundPage() {
  useHostLeftButton(useStepBack(), 'back');
  return <StatusPanel isHeading title="页面未找到，请检查地址是否正确" />;
}
