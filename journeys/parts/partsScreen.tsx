import { mountScreen } from '../mountScreen';
import { ControlSamples } from './ControlSamples';
import { IconSamples } from './IconSamples';

mountScreen(
  <main style={{ height: '100%', overflowY: 'auto', background: 'var(--orvex-page)' }}>
    <ControlSamples />
    <IconSamples />
  </main>,
);
