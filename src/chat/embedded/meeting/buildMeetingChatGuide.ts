import { listOf, recordOf } from '~/app/base/records/read';
import { translate } from '~/i18n/translate';
import { OWN_MEETING_LISTS } from './ownMeetingLists';
import { type MeetingListView, plainText, summarizeMeetingFilters } from './summarizeMeetingFilters';

/** What the guide reads of a meeting; the service's lists are looked through with care. */
interface GuidedMeeting {
  /** "bookable", "live", or over. */
  status?: string;
  permission?: string;
  content?: { minutes?: unknown; transcript?: unknown; changes?: unknown };
  transcript?: unknown;
  changes?: unknown;
}

/** The meeting screen that a chat belongs to. */
export interface MeetingGuideContext extends MeetingListView {
  meeting?: GuidedMeeting | null;
  /** One meeting is shown, though it may not have been loaded yet. */
  detail?: boolean;
}

const RECORD_LISTS = ['uploads', 'history'];

type Material = 'minutes' | 'transcript' | 'changes';

function materialsOf({ content = {}, ...meeting }: GuidedMeeting): Material[] {
  /** An entry of the transcript is a record, or speaker, text and time in a row. */
  const hasText = (entry: unknown) => {
    const { text, content: body } = recordOf(entry);
    return !!plainText(Array.isArray(entry) ? entry[1] : text || body);
  };
  const hasChange = (change: unknown) =>
    listOf(recordOf(change).entries).some((entry) => {
      const { metric, statementDate, change: what, changeReason, keyStatement } = recordOf(entry);
      return [metric, statementDate, what, changeReason, keyStatement].some(plainText);
    });
  const hasMinutes = listOf(content.minutes).some(hasText);
  const hasTranscript = !hasMinutes && listOf(content.transcript ?? meeting.transcript).some(hasText);
  return [
    ...(hasMinutes ? (['minutes'] as const) : []),
    ...(hasTranscript ? (['transcript'] as const) : []),
    ...(listOf(content.changes ?? meeting.changes).some(hasChange) ? (['changes'] as const) : []),
  ];
}

interface Scene {
  scene: string;
  /** Which introduction it has. */
  intro: string;
  prompts: string[];
}

function listScene(scope: string): Scene {
  if (!OWN_MEETING_LISTS.includes(scope)) {
    const prompts = ['discover-pick', 'discover-trend', 'discover-voices'];
    return { scene: 'list-discover', intro: 'list-discover', prompts };
  }
  return RECORD_LISTS.includes(scope)
    ? { scene: 'list-mine', intro: 'list-records', prompts: ['records-pick', 'records-questions'] }
    : { scene: 'list-mine', intro: 'list-mine', prompts: ['schedule', 'briefing', 'priority'] };
}

function meetingScene(meeting: GuidedMeeting | null | undefined, materials: Material[]): Scene {
  const stage = { bookable: 'detail-upcoming', live: 'detail-live' }[meeting?.status ?? ''];
  const scene = stage ?? 'detail-replay';
  if (!meeting) return { scene, intro: 'detail-loading', prompts: [] };
  if (meeting.permission === 'denied') return { scene, intro: 'detail-denied', prompts: [] };
  if (scene === 'detail-upcoming') {
    return { scene, intro: scene, prompts: ['preview', 'questions', 'background'] };
  }
  if (scene === 'detail-live' && materials.includes('transcript')) {
    return { scene, intro: scene, prompts: ['live-recap', 'live-signals', 'questions'] };
  }
  if (scene === 'detail-live' || materials.length === 0) {
    const intro = scene === 'detail-live' ? 'detail-live-empty' : 'detail-empty';
    return { scene, intro, prompts: ['background', 'questions'] };
  }
  const isWrittenDown = materials.some((material) => material !== 'changes');
  const prompts = [
    isWrittenDown && 'minutes',
    materials.includes('changes') && 'changes',
    isWrittenDown && 'actions',
  ];
  return { scene, intro: scene, prompts: prompts.filter((prompt) => prompt !== false) };
}

/** What an empty meeting chat suggests, by what the user looks at and what material there is. */
export function buildMeetingChatGuide(context: MeetingGuideContext) {
  const { meeting, detail = false, scope = 'all' } = context;
  const materials = meeting ? materialsOf(meeting) : [];
  const { scene, intro, prompts } = detail || meeting ? meetingScene(meeting, materials) : listScene(scope);
  const text = (name: string, values?: Record<string, string>) =>
    translate(`meeting.chat.guide.${name}`, values);
  const named = materials.map((material) => text(`material.${material}`)).join(text('separator'));
  const summary = summarizeMeetingFilters(context);
  return {
    title: translate('meeting.chat.title'),
    categories: [],
    scene,
    slogan: text(`${scene.startsWith('list-') ? scene : 'detail'}.slogan`),
    description: text(`${intro}.intro`, { materials: named }),
    prompts: prompts.map((id) => ({
      id,
      title: text(`prompt.${id}.title`),
      prompt: text(`prompt.${id}.message`, summary),
    })),
  };
}
