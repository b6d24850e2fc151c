import { requestOther } from '~/app/net/requestLayer';

/** What readers say about the product; the native host counts their taps. */
export const FEEDBACK = 'feedback';

interface TrackingEvent {
  action: string;
  properties?: Record<string, unknown>;
}

export const postTrackingEvent = ({ action, properties = {} }: TrackingEvent): Promise<unknown> =>
  requestOther({
    url: '/api/tracking',
    method: 'POST',
    params: { action, actionTime: Date.now(), terminalType: '10048', params: properties },
  });
