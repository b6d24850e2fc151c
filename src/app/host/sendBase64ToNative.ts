import { initImageTransfer, receiveImageChunk } from '~/app/host/hostBridge';

/** Hands a long text to the host in slices, since one call carries only so much. */
export function sendBase64ToNative(text: string, chunkSize = 1_048_576): void {
  const length = chunkSize / 2;
  const count = Math.ceil(text.length / length);
  initImageTransfer(count);
  for (let index = 0; index < count; index += 1) {
    receiveImageChunk(text.slice(index * length, (index + 1) * length), index);
  }
}
