export type MeetingKind = 'amtg' | 'live';

export const formatMeetingKey = (kind: MeetingKind, id: unknown): string => `${kind}:${String(id ?? '')}`;

/** "amtg:12" is a record of the user's own, "live:12" a public meeting; of any other text nobody knows. */
export function parseMeetingKey(key: unknown): { kind: MeetingKind | 'unknown'; id: string } {
  const text = String(key ?? '').trim();
  const [, kind, id] = /^(amtg|live):(.*)$/s.exec(text) ?? [];
  return kind ? { kind: kind as MeetingKind, id } : { kind: 'unknown', id: text };
}

/** Whether the key names a record of the user's own, not a public meeting. */
export const isOwnRecord = (key: string): boolean => parseMeetingKey(key).kind === 'amtg';
