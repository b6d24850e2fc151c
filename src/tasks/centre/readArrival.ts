import type { Location } from 'react-router';
import { recordOf, textOf } from '~/app/base/records/read';

export type TaskCentreSection = 'scheduled' | 'alert' | 'notifications';

/** A skill that is handed over to be scheduled. */
export interface SkillPreset {
  selectedSkillId: string;
  selectedSkillName: string;
}

export interface Arrival {
  section: TaskCentreSection;
  /** A page that a menu has opened, with a way back to the host. */
  isShortcut: boolean;
  /** How the host shows the page: "tab" fills one of its tabs, "shortcut" is a page above them. */
  entry: string;
  /** Wants the wizard at once, perhaps with a skill. */
  wizard?: { preset?: SkillPreset };
  /** The address without what has been dealt with. */
  cleanPath: string;
}

/** What an address of the task centre, and the page that led there, ask for. */
export function readArrival({ search, state }: Pick<Location, 'search' | 'state'>): Arrival {
  const query = new URLSearchParams(search);
  const handed = recordOf(state);
  const skill = recordOf(handed.presetSkill);
  const preset = {
    selectedSkillId: textOf(skill.selectedSkillId) || textOf(query.get('skillId')),
    selectedSkillName: textOf(skill.selectedSkillName) || textOf(query.get('skillName')),
  };
  const hasPreset = preset.selectedSkillId !== '' || preset.selectedSkillName !== '';
  const wantsWizard = query.get('create') === '1' || handed.openCreateWizard === true;

  const section = query.get('section');
  const entry = query.get('orvexTasksEntry') ?? '';
  const isShortcut = entry === 'shortcut' || query.get('orvexMenuShortcut') === '1';
  const kept = entry
    ? `?orvexTasksEntry=${encodeURIComponent(entry)}`
    : isShortcut
      ? '?orvexMenuShortcut=1'
      : '';
  return {
    section: section === 'alert' || section === 'notifications' ? section : 'scheduled',
    isShortcut,
    entry,
    wizard: wantsWizard ? { preset: hasPreset ? preset : undefined } : undefined,
    cleanPath: `/scheduledTasks${kept}`,
  };
}
