import { useState } from 'react';
import { NativeSheet } from '~/ui/sheet/NativeSheet';
import { inFrame, registerSheetBodies } from '~/ui/sheet/sheetBodies';
import { mountScreen } from './mountScreen';

interface NoteProps {
  text: string;
  onAction: (action: { name: string }) => void;
}

const Note = ({ text, onAction }: NoteProps) => (
  <button type="button" onClick={() => onAction({ name: 'read' })}>
    {text}
  </button>
);

registerSheetBodies({ note: inFrame(async () => Note) });
const descriptor = { type: 'note', title: 'A note', data: { text: 'Bring the contract.' } };

function SheetScreen() {
  const [isOpen, setIsOpen] = useState(false);
  const [reported, setReported] = useState('');
  return (
    <>
      <button type="button" id="open-sheet" onClick={() => setIsOpen(true)}>
        Open {reported}
      </button>
      <NativeSheet
        visible={isOpen}
        descriptor={descriptor}
        onClose={() => setIsOpen(false)}
        onAction={({ name }) => setReported(name)}
      />
    </>
  );
}

mountScreen(<SheetScreen />, 'top:80px;left:20px');
