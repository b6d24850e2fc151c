import { initImageTransfer, receiveImageChunk } from '~/app/host/hostBridge';

/** Hands a long text to the host in slices, since one call carries only so much. False when it doesn't take them. */
export function sendBase64ToNative(text: string, chunkSize = 1_048_576): boolean {
  const length = chunkSize / 2;
  const count = Math.ceil(text.length / length);
  let isTaken = initImageTransfer(count);
  for (let index = 0; isTaken && index < count; index += 1) {
    isTaken = receiveImageChunk(text.slice(index * length, (index + 1) * length), index);
  }
  return isTaken;
}
