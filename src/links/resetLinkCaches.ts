import { forgetCreatives } from './creativeApi';
import { forgetLinkClients } from './linkClientApi';

/** The next question about creatives and clients goes to the service. */
export function resetLinkCaches(): void {
  forgetCreatives();
  forgetLinkClients();
}
