/** Without what file systems don't take. */
export const toMeetingFileName = (text: string): string =>
  text.trim().replace(/[<>:"/\\|?*]/g, '_') || 'meeting';
