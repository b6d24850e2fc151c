import { unstableSetRender } from 'antd-mobile';
import { useState } from 'react';
import { createRoot } from 'react-dom/client';
import { Provider, useSelector } from 'react-redux';
import { MemoryRouter } from 'react-router';
import { AttachmentItem } from '~/chat/composer/attachments/AttachmentItem';
import { attachmentKey } from '~/chat/composer/attachments/attachmentList';
import { useComposerFileChooser } from '~/chat/composer/attachments/useComposerFileChooser';
import { useNativeFilePickers } from '~/chat/composer/attachments/useNativeFilePickers';
import type { A2AState } from '~/chat/engine/A2AState';
import { appStore } from '~/chat/engine/store';
import { getAppLanguage } from '~/i18n/appLanguage';
import { initTranslations } from '~/i18n/translate';
import '~/ui/theme.css';

/** The attachments as the input bar arranges them, and a button for each way to choose files. */
function AttachmentScreen() {
  const bridge = useNativeFilePickers();
  const chooser = useComposerFileChooser({ bridge });
  const [isAppending, setIsAppending] = useState(false);
  const files = useSelector(({ a2a }: { a2a: A2AState }) => a2a.chatDoc.files ?? []);
  const options = { preserveQueue: isAppending };
  return (
    <>
      {chooser.inputs}
      <div className="files-box" style={{ display: 'flex', overflowX: 'auto', padding: 12 }}>
        {files.map((entry) => (
          <AttachmentItem
            key={attachmentKey(entry)}
            initFile={entry}
            onCancel={() => bridge.cancelCurrentUpload(entry)}
          />
        ))}
      </div>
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
unstableSetRender((node, container) => {
  const root = createRoot(container);
  root.render(node);
  return async () => root.unmount();
});
const place = document.createElement('div');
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
