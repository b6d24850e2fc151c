/*
 * Shows buttons that open the cloud library either for managing files or for choosing them, and
 * keeps the chosen ids itself, so that they outlast closing the library.
 */
import { useState } from 'react';
import { MemoryRouter } from 'react-router';
import { Button } from '~/ui/controls/Button';
import { CloudLibraryBrowser } from '~/work/files/CloudLibraryBrowser';
import { mountScreen } from './mountScreen';

/** Opens the cloud library of the work area, to look after files or to choose some. */
function CloudLibraryScreen() {
  const [mode, setMode] = useState<'manage' | 'choose'>();
  const [ids, setIds] = useState<string[]>([]);
  // Toggling 'a' in ['a', 'b'] leaves ['b']; toggling it again appends it, giving ['b', 'a'].
  const toggle = ({ file_id: id = '' }: { file_id?: string }) =>
    setIds(ids.includes(id) ? ids.filter((one) => one !== id) : [...ids, id]);
  return (
    <>
      <Button onClick={() => setMode('manage')}>Manage</Button>
      <Button onClick={() => setMode('choose')}>Choose</Button>
      {mode && (
        <CloudLibraryBrowser
          onClose={() => setMode(undefined)}
          {...(mode === 'choose' && { onToggleFile: toggle, selectedFileIds: ids })}
        />
      )}
    </>
  );
}

void mountScreen(
  <MemoryRouter>
    <CloudLibraryScreen />
  </MemoryRouter>,
);
