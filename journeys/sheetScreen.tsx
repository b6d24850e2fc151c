import { useState } from 'react';
import { createRoot } from 'react-dom/client';
import { getAppLanguage } from '~/i18n/appLanguage';
import { initTranslations } from '~/i18n/translate';
import { NativeSheet } from '~/ui/sheet/NativeSheet';
import { inFrame, registerSheetBodies } from '~/ui/sheet/sheetBodies';
import '~/ui/theme.css';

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

initTranslations(getAppLanguage());
const place = document.createElement('div');
place.style.cssText = 'position:fixed;top:80px;left:20px;z-index:10';
document.body.append(place);
createRoot(place).render(<SheetScreen />);
