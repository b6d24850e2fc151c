// @vitest-environment jsdom
import { renderToStaticMarkup } from 'react-dom/server';
import { beforeAll, expect, it } from 'vitest';
import { FLOW_TYPE_MAP } from '~/app/base/conversation/chatConstants';
import { initTranslations } from '~/i18n/translate';
import { ChatInputModeHeader } from './ChatInputModeHeader';
import { normalizeModeHintExamples } from './normalizeModeHintExamples';

// The expected button labels are Chinese, so the zh-CN texts have to be loaded before the first
// row renders.
beforeAll(() => initTranslations('zh-CN'));

const { AGENT, REASON, DEFAULT } = FLOW_TYPE_MAP;

// Each row gives the props, the kind the header must report and its button labels in order. A
// locked mode has a kind but no button, and an agent's label turns 'agent' into 'expert' and takes
// away the default action.
it.each([
  [{ chatMode: AGENT, showAgentDefaultAction: true }, 'agent', ['设为默认', '退出 Agent模式']],
  [{ chatMode: AGENT, activeAgentLabel: '研究员', showAgentDefaultAction: true }, 'expert', ['退出 研究员']],
  [{ chatMode: REASON, locked: true }, 'reason', []],
  [{ chatMode: DEFAULT, showQuickMode: true }, 'quick', ['退出 快速问答']],
  [{ chatMode: DEFAULT }, undefined, []],
])('heads the message box for %j', (props, kind, buttons) => {
  const markup = renderToStaticMarkup(
    <ChatInputModeHeader variant="inline-header" onRemove={() => {}} {...props} />,
  );
  // Without the attribute there is no match, and the optional chain gives the undefined that the
  // last row expects.
  expect(/data-mode-kind="(\w+)"/.exec(markup)?.[1]).toBe(kind);
  expect([...markup.matchAll(/aria-label="([^"]+)"/g)].map(([, label]) => label)).toEqual(buttons);
});

it('reads examples from texts and records', () => {
  const examples = normalizeModeHintExamples([
    ' ',
    { question: 'Q1' },
    ' A ',
    { title: 'T', prompt: 'P' },
    null,
  ]);
  // The blank text and null yield an empty prompt and drop out, while a lone question fills both
  // fields.
  expect(examples).toEqual([
    { title: 'Q1', prompt: 'Q1' },
    { title: 'A', prompt: 'A' },
    { title: 'T', prompt: 'P' },
  ]);
  expect(normalizeModeHintExamples('A')).toEqual([]);
});
