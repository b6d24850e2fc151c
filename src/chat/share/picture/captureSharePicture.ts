import { readDataUrl } from '~/app/base/records/readDataUrl';
import { AIGC_PRODUCER } from '~/app/base/settings';
import { drawElement, embedPictures } from '~/ui/capture/drawElement';
import { pngAigcLabel } from './pngAigcLabel';
import { shareCaptureScale } from './shareCaptureScale';

/** Who made the content and who passes it on, in the members that the law names. */
function aigcLabel(taskId: string): string {
  const { id, code } = AIGC_PRODUCER;
  const produceId = `${code}|${taskId}`;
  return JSON.stringify({
    Label: '1',
    ContentProducer: id,
    ProduceID: produceId,
    ReservedCode1: taskId,
    ContentPropagator: id,
    PropagateID: produceId,
    ReservedCode2: taskId,
  });
}

/** The address of a labelled PNG of what stands laid out; `taskId` names the answer that the label is about. */
export async function captureSharePicture(picture: HTMLElement, taskId: string): Promise<string> {
  await embedPictures(picture);
  const png = await drawElement(picture, shareCaptureScale(picture));
  const bytes = new Uint8Array(await png.arrayBuffer());
  const labelled = await pngAigcLabel(bytes, aigcLabel(taskId));
  return readDataUrl(new Blob([labelled], { type: 'image/png' }));
}
