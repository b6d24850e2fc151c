/*
 * Draws the add sheet in the page's bottom sheet, with the heading and the three upload buttons on
 * top and the chat's or the project's panels below. Every way out goes through `onDismiss` with
 * its reason, so the caller decides about visibility and focus. An upload opens its picker first
 * and then ends the sheet.
 */
import { useTranslation } from 'react-i18next';
import { BottomSheet } from '~/ui/sheet/BottomSheet';
import type { FileOpeners } from '../../attachments/useComposerFileChooser';
import type { ComposerBounds } from '../modes/applySelection';
import { Icon, type IconName } from '~/ui/icons/Icon';
import { useKeyboardLift } from '../popover/useKeyboardLift';
import type { ProjectScope } from '../ProjectScope';
import type { AddSheetEnd, RemoteComposer } from './AddSheetPanelsProps';
import { ChatAddSheetPanels } from './ChatAddSheetPanels';
import { ProjectAddSheetPanels } from './ProjectAddSheetPanels';
import { SheetHeading } from '~/ui/sheet/SheetHeading';
import '../popover/pickers.css';
import './PageAddSheet.css';

export interface PageAddSheetProps extends ComposerBounds, FileOpeners {
  visible: boolean;
  /** The sheet is to be closed. */
  onDismiss: (end: AddSheetEnd) => void;
  /**
   * Handed on to the bottom sheet, apart from `onDismiss`, which asks for the closing.
   */
  afterClose?: () => void;
  initialView?: 'main' | 'mode';
  hideModeToggle?: boolean;
  projectScope?: ProjectScope | null;
  remote?: RemoteComposer;
}

/** The add sheet as the page itself draws it. */
export function PageAddSheet({
  visible,
  onDismiss,
  afterClose,
  projectScope,
  remote,
  openCameraPicker,
  openImagePicker,
  openDocumentPicker,
  ...panels
}: PageAddSheetProps) {
  const { t } = useTranslation();
  useKeyboardLift(visible);
  const close = () => onDismiss('close');
  // The id serves as key and test id, and the label is a translation key. The openers are called
  // here without options, unlike in the host's sheet, which passes `fromNativeSheet`.
  const uploads: [id: string, icon: IconName, label: string, open: () => boolean][] = [
    ['camera', 'camera', 'work.takePhoto', openCameraPicker],
    ['image', 'picture', 'Photo', openImagePicker],
    ['document', 'file', 'LocalFiles', openDocumentPicker],
  ];
  // Travels down as `children` of the panels, so it shows above the rows and gives way when a list
  // or the modes take over the sheet.
  const head = (
    <>
      <SheetHeading title={t('work.add')} closeLabel={t('sheet.close')} onClose={close} />
      <div className="composer-add-uploads">
        {uploads.map(([id, icon, label, open]) => (
          <button
            type="button"
            key={id}
            data-testid={`composer-add-${id}`}
            onClick={() => {
              // Nothing may stand between the tap and the picker: browsers open one only within a tap.
              open();
              // Follows whatever the opener returned. 'pick' keeps the focus from going back to
              // the question box while the picker is up.
              onDismiss('pick');
            }}
          >
            <Icon name={icon} />
            {t(label)}
          </button>
        ))}
      </div>
    </>
  );
  // A project scope takes precedence: its panels get no `remote`, so a remote composer matters to
  // the chat panels alone.
  return (
    <BottomSheet
      title={t('work.add')}
      panelClassName="composer-add-panel"
      visible={visible}
      onClose={close}
      afterClose={afterClose}
    >
      {projectScope ? (
        <ProjectAddSheetPanels {...panels} projectScope={projectScope} onDone={onDismiss}>
          {head}
        </ProjectAddSheetPanels>
      ) : (
        <ChatAddSheetPanels {...panels} remote={remote} onDone={onDismiss}>
          {head}
        </ChatAddSheetPanels>
      )}
    </BottomSheet>
  );
}
