import { localHost, recorded } from './calls';
import { reachWrittenFrames } from './frames';
import { layerGlobals } from './layers';
import { libraryGlobals } from './library';
import { meetingSheetGlobals } from './meetingSheet';
import { choices, nameBrowser, platform } from './model';
import { followPhone, readPhone } from './phone';
import { bridge, managedDocument, messageHandlers } from './siblings';
import { drawTitleBar } from './titleBar';
import { videoMembers } from './videoPlayer';
import { workDrawerGlobals } from './workDrawer';
import { zlobjectMembers } from './zlobject';

/** The last version whose hosts all drew the title bar themselves. */
const TITLE_BAR_VERSION = '26.6.3';

// On localhost the application draws its own header whatever the host's version.
const isLocalhost = location.hostname === 'localhost';
const version = choices.get('hostVersion') || (isLocalhost ? '26.9.2' : TITLE_BAR_VERSION);
/** Sorts like the version; the browser's own comparison of numbers in texts takes its time to get ready. */
const sortable = (dotted: string) => dotted.replace(/\d+/g, (part) => part.padStart(4, '0'));
const hasTitleBar = !isLocalhost && sortable(version) <= sortable(TITLE_BAR_VERSION);

nameBrowser(version);

const members = {
  ...zlobjectMembers(platform, version, choices.get('speech') === '1'),
  ...(hasTitleBar && drawTitleBar()),
  ...(choices.get('video') === '1' && videoMembers),
};
Object.assign(window, {
  __localHost: localHost,
  ...layerGlobals,
  zlobject: recorded(members),
  ...(platform === 'android' && { dsBridge: bridge() }),
  ...(platform === 'ios' && {
    webkit: messageHandlers(),
    ...libraryGlobals(version),
    ...workDrawerGlobals(choices),
    ...meetingSheetGlobals(),
  }),
  // Else the phone asks in dialogs of its own.
  ...(choices.get('overlays') === '1' && { __orvexDrawerOverlaySupported: true }),
  ...(choices.get('floating') === '1' && { __orvexFloatingAssistant: true }),
  ...(platform === 'harmony' && { __orvexManagedDocument: managedDocument() }),
});
if (choices.get('frames') === '1') reachWrittenFrames(readPhone().sessionId);
followPhone();
