import { Icon, type IconName } from '~/ui/icons/Icon';
import { iconPaths } from '~/ui/icons/iconPaths';
import { Samples } from './Samples';

const names = Object.keys(iconPaths) as IconName[];

/** The whole set with its names, and how a sign looks in the sizes that texts need. */
export const IconSamples = () => (
  <>
    <Samples of="Icon" inLine>
      {names.map((name) => (
        <span key={name} style={{ width: 74, textAlign: 'center', font: '11px monospace' }}>
          <Icon name={name} size={24} />
          <br />
          {name}
        </span>
      ))}
    </Samples>
    <Samples of="Icon size, isFilled" inLine>
      {[14, 16, 20, 24, 32].map((size) => (
        <Icon key={size} name="thumbUp" size={size} />
      ))}
      <Icon name="thumbUp" isFilled />
      <Icon name="stop" isFilled />
    </Samples>
  </>
);
