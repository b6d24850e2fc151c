type Members = Record<string, (...args: never[]) => unknown>;

export interface PickedFile {
  fileName: string;
  fileSize: number;
  fileId: string;
}

/** What tests read, and what they set to make the host answer otherwise. */
export const localHost = {
  calls: [] as { member: string; args: unknown[] }[],
  /** By member: the value that the host returns in place of its usual one. */
  answers: {} as Record<string, unknown>,
  /** What the next pickers hand over; an empty list is a picker closed without a choice. */
  pickedFiles: [
    { fileName: '贵州茅台2025年年度报告.pdf', fileSize: 2_417_664, fileId: 'local-file-1' },
  ] as PickedFile[],
  pickedPictures: [{ fileName: '照片.png', fileSize: 8_118, fileId: 'local-file-2' }] as PickedFile[],
  /** What the user says, with `?speech=1`. */
  speech: '贵州茅台最近怎么样',
};

export function recorded<Group extends Members>(members: Group, prefix = ''): Group {
  const wrap = ([name, member]: [string, (...args: never[]) => unknown]) => [
    name,
    (...args: never[]) => {
      const key = prefix + name;
      localHost.calls.push({ member: key, args });
      const usual = member(...args);
      return key in localHost.answers ? localHost.answers[key] : usual;
    },
  ];
  return Object.fromEntries(Object.entries(members).map(wrap)) as Group;
}
