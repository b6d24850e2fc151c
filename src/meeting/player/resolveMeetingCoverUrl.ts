import { meetingServiceOrigin } from '~/app/base/settings';

const IMAGE_PATH = /^\/?(?:aggregation\/)?RTCSource\/image\/?/i;

/** The picture of a meeting, or "". */
export function resolveMeetingCoverUrl(iconId: string | null | undefined): string {
  const id = iconId?.trim() ?? '';
  if (/^https?:\/\//i.test(id)) return id;
  const name = id.replace(IMAGE_PATH, '').replace(/^\/+/, '');
  return name && `${meetingServiceOrigin}/RTCSource/image/${name}`;
}
