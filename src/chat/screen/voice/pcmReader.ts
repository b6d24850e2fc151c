/** Turns sound bytes into samples. Chunks end anywhere: half a sample waits for the next one. */
export function pcmReader() {
  let half: Uint8Array = new Uint8Array();
  return {
    read(chunk: Uint8Array): Float32Array<ArrayBuffer> {
      const bytes = new Uint8Array(half.length + chunk.length);
      bytes.set(half);
      bytes.set(chunk, half.length);
      const samples = new Float32Array(bytes.length >> 1);
      const view = new DataView(bytes.buffer);
      for (let index = 0; index < samples.length; index += 1) {
        samples[index] = view.getInt16(2 * index, true) / 32768;
      }
      half = bytes.slice(2 * samples.length);
      return samples;
    },
    isComplete: (): boolean => half.length === 0,
  };
}
