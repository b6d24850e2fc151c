import { EventStream, Reply, signedIn, type Service } from '../../service';

const SAMPLE_RATE = 16_000;
/** How long a character takes to say. */
const CHARACTER_SECONDS = 0.09;
/** Odd: networks cut samples in two. */
const CHUNK_BYTES = 6401;

/** A murmur with the rhythm of the text: a tone for each character, a pause for each mark. */
function speak(text: string): Buffer {
  const length = Math.round(CHARACTER_SECONDS * SAMPLE_RATE);
  const characters = Array.from(text);
  const sound = Buffer.alloc(2 * length * characters.length);
  characters.forEach((character, position) => {
    if (!/[\p{L}\p{N}]/u.test(character)) return;
    const pitch = 170 + (character.codePointAt(0)! % 12) * 9;
    for (let index = 0; index < length; index += 1) {
      const loudness = 6000 * Math.sin((Math.PI * index) / length);
      const sample = loudness * Math.sin((2 * Math.PI * pitch * index) / SAMPLE_RATE);
      sound.writeInt16LE(Math.round(sample), 2 * (position * length + index));
    }
  });
  return sound;
}

async function* inChunks(sound: Buffer) {
  for (let start = 0; start < sound.length; start += CHUNK_BYTES) {
    yield sound.subarray(start, start + CHUNK_BYTES);
    // Faster than one listens, but not at once.
    await new Promise((resolve) => setTimeout(resolve, 20));
  }
}

/** Reads texts aloud. */
export const service: Service = {
  routes: {
    'POST /mdadapter/HQAPP/speechflow': signedIn(({ body }) => {
      const { content, responseFormat, sampleRate } = Object(body) as Record<string, unknown>;
      if (
        typeof content !== 'string' ||
        !content.trim() ||
        responseFormat !== 'pcm' ||
        sampleRate !== SAMPLE_RATE
      )
        return new Reply(400, { message: 'Send a text, to be spoken as PCM at 16000 samples a second.' });
      return new EventStream(inChunks(speak(content)), { 'content-type': 'audio/pcm' });
    }),
  },
};
