/*
 * Checks how a preferred mode is read from a profile of uncertain shape, and how a conversation
 * mode turns into a chat mode with skills.
 */
import { expect, it } from 'vitest';
import {
  chatModeForConversationMode,
  conversationModeFromProfile,
  isDeepResearchSkill,
} from './conversationMode';

// A blank chatMode is passed over in favour of the JSON text, and a value that is no known mode,
// such as 7, gives '0'. Null means that no preference was found, which includes broken JSON: it
// must not throw.
it.each<[unknown, string | null]>([
  [{ preferences: { defaultChatMode: 'deep_research' } }, '2'],
  [{ chatMode: ' ', supplementaryJson: '{"conversationMode":"agent_mode"}' }, '12'],
  [{ chatMode: 7 }, '0'],
  [{ preferences: ['2'], supplementaryJson: '{broken' }, null],
  [{}, null],
  [null, null],
])('the profile %j prefers %s', (profile, mode) => {
  expect(conversationModeFromProfile(profile)).toBe(mode);
});

// Both modes run as '12', so only the selected skill tells them apart. The profile rows above
// still give '2' for deep research.
it('runs deep research as the agent with its skill', () => {
  const { chatMode, selectedSkills } = chatModeForConversationMode('deep_research');
  expect(chatMode).toBe('12');
  expect(selectedSkills.map(isDeepResearchSkill)).toEqual([true]);
  expect(chatModeForConversationMode('agent_mode')).toEqual({ chatMode: '12', selectedSkills: [] });
  expect(isDeepResearchSkill({ nameCn: '娣卞害鐮旂┒' })).toBe(true);
  // A matching text in nameEn doesn't count when nameCn names another skill.
  expect(isDeepResearchSkill({ nameCn: '写作', nameEn: '深度研究' })).toBe(false);
});
