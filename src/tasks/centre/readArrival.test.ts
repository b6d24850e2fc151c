import { expect, it } from 'vitest';
import { readArrival } from './readArrival';

const skill = (selectedSkillId: string, selectedSkillName: string) => ({
  selectedSkillId,
  selectedSkillName,
});

it.each([
  ['', null, { section: 'scheduled', wizard: undefined, cleanPath: '/scheduledTasks' }],
  ['?section=alert&orvexTasksEntry=tab', null, { section: 'alert', entry: 'tab', isShortcut: false }],
  ['?create=1&section=x', null, { section: 'scheduled', wizard: { preset: undefined } }],
  ['?create=1&skillName=研报', null, { wizard: { preset: skill('', '研报') } }],
  [
    '?create=1&skillId=1&skillName=a&orvexMenuShortcut=1',
    { presetSkill: { selectedSkillId: '2' } },
    { wizard: { preset: skill('2', 'a') }, cleanPath: '/scheduledTasks?orvexMenuShortcut=1' },
  ],
  [
    '?orvexTasksEntry=shortcut',
    { openCreateWizard: true },
    { isShortcut: true, wizard: {}, cleanPath: '/scheduledTasks?orvexTasksEntry=shortcut' },
  ],
])('understands %s', (search, state, arrival) => {
  expect(readArrival({ search, state })).toMatchObject(arrival);
});
