/*
 * Puts the attachment list and its file choosers on a page of their own, with the application's
 * real store, so that uploads can be tested without the chat around them. Loading the module is
 * enough: it prepares translations and popups, covers the page and renders.
 */
import { unstableSetRender } from 'antd-mobile';
import { useState } from 'react';
import { createRoot } from 'react-dom/client';
import { Provider } from 'react-redux';
import { MemoryRouter } from 'react-router';
import { AttachmentList } from '~/chat/composer/attachments/AttachmentList';
import { useComposerFileChooser } from '~/chat/composer/attachments/useComposerFileChooser';
import { useNativeFilePickers } from '~/chat/composer/attachments/useNativeFilePickers';
import { appStore } from '~/chat/engine/store';
import { getAppLanguage } from '~/i18n/appLanguage';
import { initTranslations } from '~/i18n/translate';
import '~/ui/theme.css';

/** The attachments as the input bar arranges them, and a button for each way to choose files. */
function AttachmentScreen() {
  // The chooser and the list share this one bridge, so a cancel from the list reaches the uploads
  // that the chooser started.
  const bridge = useNativeFilePickers();
  const chooser = useComposerFileChooser({ bridge });
  const [isAppending, setIsAppending] = useState(false);
  // Made anew at each rendering, so both buttons follow the checkbox.
  const options = { preserveQueue: isAppending };
  return (
    <>
      {chooser.inputs}
      <AttachmentList onCancel={bridge.cancelCurrentUpload} />
      <label>
        <input type="checkbox" onChange={({ target }) => setIsAppending(target.checked)} /> append
      </label>
      <button type="button" onClick={() => chooser.openDocumentPicker(options)}>
        documents
      </button>
      <button type="button" onClick={() => chooser.openImagePicker(options)}>
        pictures
      </button>
    </>
  );
}

initTranslations(getAppLanguage());
// Tells antd-mobile how to draw what it opens by a function call, outside the tree below: each
// container gets a React root, and the returned function takes it down again.
unstableSetRender((node, container) => {
  const root = createRoot(container);
  root.render(node);
  return async () => root.unmount();
});
const place = document.createElement('div');
// Covers whatever the page already shows, so that taps land on this screen.
place.style.cssText =
  'position:fixed;top:0;right:0;bottom:0;left:0;z-index:10;background:var(--orvex-surface)';
document.body.append(place);
createRoot(place).render(
  <Provider store={appStore}>
    <MemoryRouter>
      <AttachmentScreen />
    </MemoryRouter>
  </Provider>,
);
