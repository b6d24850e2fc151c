import { deserializeTableFrame } from '../../src/assets/drumo/frames/deserializeTableFrame';
import { serializeTableFrame } from '../../src/assets/drumo/frames/serializeTableFrame';
import { leaveOutKnownFields } from '../../src/assets/drumo/repeatedFields';
import type { TableResult } from '../../src/assets/drumo/WorkerMessage';
import type { Push, Received } from './push';

// Stands where the market worker stands: what arrives goes to the page at once.
const shorten = leaveOutKnownFields();
const now = () => performance.timeOrigin + performance.now();

self.addEventListener('message', ({ data }: MessageEvent<Received>) => {
  const start = now();
  if (typeof data === 'string') {
    postMessage({ start, json: data } satisfies Push);
    return;
  }
  const { frame } = deserializeTableFrame(data, 0);
  const serializedData = serializeTableFrame(frame!, { transferBuffer: true });
  const result: TableResult = {
    formatType: 'list',
    serializedData,
    success: true,
    errCode: 0,
    errInfo: '',
  };
  shorten(result);
  (self as unknown as Worker).postMessage({ start, result } satisfies Push, [
    serializedData.resultSet.dataBuffer,
  ]);
});
