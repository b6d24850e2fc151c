import { mountScreen } from '../mountScreen';
import { ControlSamples } from './ControlSamples';
import { HtmlSamples } from './HtmlSamples';
import { IconSamples } from './IconSamples';
import { LoadSamples } from './LoadSamples';
import { PickerSamples } from './PickerSamples';
import { PictureSamples } from './PictureSamples';
import { SheetSamples } from './SheetSamples';

mountScreen(
  <main style={{ height: '100%', overflowY: 'auto', background: 'var(--orvex-page)' }}>
    <ControlSamples />
    <PickerSamples />
    <PictureSamples />
    <HtmlSamples />
    <SheetSamples />
    <LoadSamples />
    <IconSamples />
  </main>,
);
