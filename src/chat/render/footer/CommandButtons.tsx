import { useHostAdapter } from '~/app/host/HostAdapterProvider';
import { parseCommand } from './parseCommand';
import './CommandButtons.css';

interface CommandButtonsProps {
  /** Only the first is shown. */
  func?: { text: string; command: string }[];
}

/** Opens a page of the terminal in the host. */
export function CommandButtons({ func }: CommandButtonsProps) {
  const { executeCommand } = useHostAdapter();
  const entry = func?.[0];
  if (!entry) return null;
  const run = () => {
    const command = parseCommand(entry.command);
    if (command) executeCommand(command);
  };
  return (
    <button type="button" className="a2a-command-button" onClick={run}>
      {entry.text}
    </button>
  );
}
