import { isHostInFrames } from '~/app/host/isHostInFrames';
import { readTextFile } from '~/app/net/readFile';
import { frameHtml, parseHtml, setBase } from '~/ui/html/frameHtml';

export interface CreativeDocument {
  html: string;
  /** Its scripts would reach the phone: it is shown without them. */
  isStill: boolean;
}

/** A creative's page for a frame of its own, with what `prepare` puts into it. `address` is one that may be shown. */
export async function loadCreative(
  address: string,
  signal: AbortSignal,
  prepare: (page: Document) => void,
  isPublic = false,
): Promise<CreativeDocument> {
  const page = parseHtml(await readTextFile(address, { signal, isPublic }));
  prepare(page);
  setBase(page, address);
  return { html: frameHtml(page), isStill: await isHostInFrames() };
}
