import { useState } from 'react';
import { Button } from '~/ui/controls/Button';
import { AvatarImage } from '~/ui/pictures/AvatarImage';
import { drawQrCode } from '~/ui/pictures/drawQrCode';
import { OutsidePicture } from '~/ui/pictures/OutsidePicture';
import { QrCode } from '~/ui/pictures/QrCode';
import { SharePicturePreview } from '~/ui/pictures/SharePicturePreview';
import { say, Samples } from './Samples';

const ICON = `data:image/svg+xml,${encodeURIComponent(
  '<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 9 9"><rect width="9" height="9" fill="#0f766e"/></svg>',
)}`;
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
      <Samples of="AvatarImage, from another host, and where that has none; OutsidePicture" inLine>
        <AvatarImage isOutside src={ICON} name="A" className="parts-avatar" />
        <AvatarImage
          isOutside
          src="https://icons.invalid/"
          name={say('飞书', 'Feishu')}
          className="parts-avatar"
        />
        <OutsidePicture src={ICON} alt={say('图标', 'Icon')} width={72} height={72} />
      </Samples>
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
