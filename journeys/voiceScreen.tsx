import { unstableSetRender } from 'antd-mobile';
import { useState } from 'react';
import { createRoot } from 'react-dom/client';
import { VoiceInputPanel } from '~/chat/composer/voice/VoiceInputPanel';
import { getAppLanguage } from '~/i18n/appLanguage';
import { initTranslations } from '~/i18n/translate';
import '~/ui/theme.css';

/** The two faces of the input bar, and what was sent. */
function VoiceScreen() {
  const [text, setText] = useState<string>();
  const [sent, setSent] = useState('');
  const [isRefusing, setIsRefusing] = useState(false);
  return (
    <>
      <label>
        <input type="checkbox" onChange={({ target }) => setIsRefusing(target.checked)} /> refuse
      </label>
      <output>{sent}</output>
      <div
        style={{
          position: 'absolute',
          bottom: 24,
          left: 12,
          right: 12,
          borderRadius: 16,
          boxShadow: 'var(--orvex-shadow)',
          background: 'var(--orvex-surface)',
          padding: 6,
        }}
      >
        {text === undefined ? (
          <VoiceInputPanel
            isBlocked={false}
            search={async (question) => {
              if (!isRefusing) setSent(question);
              return !isRefusing;
            }}
            switchToKeyBoardAndFocus={(draft) => setText(draft.text)}
          />
        ) : (
          <textarea value={text} onChange={({ target }) => setText(target.value)} />
        )}
      </div>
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
place.style.cssText = 'position:fixed;top:0;right:0;bottom:0;left:0;z-index:10;background:var(--orvex-page)';
document.body.append(place);
createRoot(place).render(<VoiceScreen />);
