import { mountScreen } from '../mountScreen';
import { ControlSamples } from './ControlSamples';
import { IconSamples } from './IconSamples';
import { LoadSamples } from './LoadSamples';
import { PictureSamples } from './PictureSamples';
import { SheetSamples } from './SheetSamples';

mountScreen(
  <main style={{ height: '100%', overflowY: 'auto', background: 'var(--orvex-page)' }}>
    <ControlSamples />
    <PictureSamples />
    <SheetSamples />
    <LoadSamples />
    <IconSamples />
  </main>,
);
