import { type IconName, Icon } from '../icons/Icon';
import { LineIcon } from '../icons/LineIcon';
import './ShareTargets.css';

export interface ShareTarget<Id extends string = string> {
  id: Id;
  label: string;
  disabled?: boolean;
}

/** Two bubbles, and a lens. */
const CHANNELS: Record<string, string> = {
  wechat:
    'M9.5 4C5.4 4 2.5 6.6 2.5 9.7c0 1.8 1 3.4 2.5 4.4l-.5 2 2.3-1.1c.9.3 1.8.4 2.7.4M15.5 9c3.3 0 6 2.2 6 5 0 1.5-.8 2.9-2.1 3.8l.4 1.7-2-1c-.7.2-1.5.3-2.3.3-3.3 0-6-2.1-6-4.8s2.7-5 6-5Z',
  timeline: 'M3 12a9 9 0 1 0 18 0a9 9 0 1 0-18 0M12 3v9M20.5 9 12 12M17.5 19 12 12M6.5 19 12 12M3.5 9 12 12',
};

const SIGNS: Record<string, IconName> = { image: 'picture', copy: 'copy', save: 'download' };

interface ShareTargetsProps<Id extends string> {
  targets: ShareTarget<Id>[];
  disabled?: boolean;
  onSelect: (id: Id) => void;
}

/** The ways on which something can leave, side by side. */
export const ShareTargets = <Id extends string>({
  targets,
  disabled = false,
  onSelect,
}: ShareTargetsProps<Id>) => (
  <div className="share-targets">
    {targets.map((target) => (
      <button
        type="button"
        key={target.id}
        name={target.id}
        className="share-targets__one"
        disabled={disabled || target.disabled}
        onClick={() => onSelect(target.id)}
      >
        <span className="share-targets__sign">
          {CHANNELS[target.id] ? (
            <LineIcon path={CHANNELS[target.id]} size={24} strokeWidth="1.5" />
          ) : (
            <Icon name={SIGNS[target.id]} size={24} strokeWidth="1.5" />
          )}
        </span>
        {target.label}
      </button>
    ))}
  </div>
);
