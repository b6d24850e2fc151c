import { useRef, useState } from 'react';
import { FLOW_TYPE_MAP } from '~/app/base/conversation/chatConstants';
import { stockTagSegment } from '~/chat/tags/codec/stockTags';
import { TagInput } from '~/chat/composer/tags/editor/TagInput';
import type { TagInputHandle } from '~/chat/composer/tags/editor/TagInputProps';
import type { TagTrigger } from '~/chat/composer/tags/menu/TagTrigger';
import { ChatInputModeHeader } from '~/chat/composer/tags/mode/ChatInputModeHeader';
import { ModeHintBubble } from '~/chat/composer/tags/mode/ModeHintBubble';
import { ModelTierPicker } from '~/chat/composer/tags/tiers/ModelTierPicker';
import { useModelTiers } from '~/chat/composer/tags/tiers/useModelTiers';
import { getAppLanguage } from '~/i18n/appLanguage';
import { mountScreen } from './mountScreen';

const SKILLS = ['财报速读', '分析走势', '分析师观点'];
const language = getAppLanguage();

const EXAMPLES = [' ', { question: '现在降准对银行股意味着什么？' }, '比较三只红利基金'];

const LIMIT = 10_000;
let failures = 1;
const MENTIONS: TagTrigger[] = [
  {
    trigger: '/',
    type: 'skill',
    menuTitle: '选择技能…',
    options: (text) =>
      SKILLS.filter((name) => name.includes(text)).map((name) => ({
        id: name,
        label: name,
        payload: { skillId: name, nameCn: name, nameEn: name },
      })),
  },
  {
    trigger: '#',
    type: 'stock',
    // Works at the second try.
    options: async () => {
      if (failures > 0) throw new Error(`${failures--} to go`);
      return [
        {
          options: [{ id: '600519.SH', label: '贵州茅台', payload: { code: '600519.SH', name: '贵州茅台' } }],
        },
      ];
    },
  },
];

/** A question's field with and without inline tags, with what its owner knows. */
function TagScreen() {
  const [text, setText] = useState('');
  const [isInline, setIsInline] = useState(true);
  const [isDisabled, setIsDisabled] = useState(false);
  const field = useRef<TagInputHandle>(null);
  const insert = () => {
    const segment = stockTagSegment({ name: '贵州茅台', code: '600519.SH' });
    const { selectionStart: start = 0, selectionEnd: end = 0 } = field.current?.textareaRef.current ?? {};
    if (segment?.type === 'tag') field.current?.insertTag?.(segment.tag, { start, end });
  };
  const { visible, setModelTier, ...tierState } = useModelTiers(FLOW_TYPE_MAP.AGENT);
  return (
    <div style={{ padding: 16 }}>
      <div style={{ height: 300, overflow: 'hidden' }}>
        <output style={{ whiteSpace: 'pre-wrap' }}>{text}</output>
      </div>
      <ModeHintBubble
        chatMode={FLOW_TYPE_MAP.AGENT}
        examplesOverride={EXAMPLES}
        currentValue={text}
        onExampleClick={setText}
      />
      <ChatInputModeHeader
        variant="inline-header"
        chatMode={FLOW_TYPE_MAP.AGENT}
        showAgentDefaultAction
        headerExtra={visible && <ModelTierPicker {...tierState} onSelect={setModelTier} />}
        onRemove={({ nameCn }) => setText(nameCn)}
      />
      <TagInput
        ref={field}
        id="question"
        value={text}
        onChange={(changed) => changed.length < LIMIT && setText(changed)}
        placeholder="描述任务"
        maxLength={LIMIT}
        inlineTags={isInline}
        disabled={isDisabled}
        mentions={MENTIONS}
        language={language}
        expertOptions={[{ sendName: '研究员', name: '行业研究员' }]}
        stockDisplayByCode={{ '600519.SH': { securityType: 'A股', securityCategory: 'stock' } }}
      />
      <button type="button" onMouseDown={(event) => event.preventDefault()} onClick={insert}>
        insert
      </button>
      <button type="button" onMouseDown={(event) => event.preventDefault()} onClick={() => setText('')}>
        send
      </button>
      <label>
        <input type="checkbox" checked={isInline} onChange={(event) => setIsInline(event.target.checked)} />
        inline
      </label>
      <label>
        <input
          type="checkbox"
          checked={isDisabled}
          onChange={(event) => setIsDisabled(event.target.checked)}
        />
        disabled
      </label>
    </div>
  );
}

mountScreen(<TagScreen />);
