import { Icon, type IconName } from '~/ui/icons/Icon';
import { StatusPanel } from '~/ui/StatusPanel';

interface MeetingEmptyContentProps {
  icon?: IconName;
  text: string;
  hint?: string;
  action?: string;
  onAction?: () => void;
}

/** Says why there is no meeting to see, or nothing of one. */
export const MeetingEmptyContent = ({
  icon = 'calendar',
  text,
  hint,
  action,
  onAction = () => undefined,
}: MeetingEmptyContentProps) => (
  <StatusPanel
    picture={<Icon name={icon} size={25} />}
    title={text}
    text={hint}
    actions={action ? [{ label: action, onClick: onAction }] : []}
  />
);
