import { useState } from 'react';
import { Button } from '~/ui/controls/Button';
import { drawQrCode } from '~/ui/pictures/drawQrCode';
import { QrCode } from '~/ui/pictures/QrCode';
import { SharePicturePreview } from '~/ui/pictures/SharePicturePreview';
import { say, Samples } from './Samples';

const LINK = 'https://orvex.test/#/share?token=8c1f';

async function drawPoster(): Promise<string> {
  const canvas = document.createElement('canvas');
  canvas.width = 600;
  canvas.height = 960;
  const context = canvas.getContext('2d')!;
  context.fillStyle = '#0f766e';
  context.fillRect(0, 0, canvas.width, canvas.height);
  await drawQrCode(context, LINK, { x: 180, y: 560, size: 240, rim: 4 });
  return canvas.toDataURL();
}

export function PictureSamples() {
  const [poster, setPoster] = useState('');
  return (
    <>
      <Samples of="QrCode" inLine>
        <QrCode text={LINK} label={say('邀请链接', 'Invitation')} />
      </Samples>
      <Samples of="SharePicturePreview, with drawQrCode" inLine>
        <Button onClick={async () => setPoster(await drawPoster())}>{say('分享海报', 'Share poster')}</Button>
        {poster && (
          <SharePicturePreview url={poster} onClose={() => setPoster('')} onSaveSuccess={() => undefined} />
        )}
      </Samples>
    </>
  );
}
