import { type ParsedTranscript, parseMeetingTranscript } from '../../records/notes/parseMeetingTranscript';

/** "" where there is no such file. */
async function readTranscriptText(url: string): Promise<string> {
  // Files may lie on other hosts, which get neither session nor token.
  const response = await fetch(url, { credentials: 'omit', referrerPolicy: 'no-referrer' });
  return response.ok ? (await response.text()).trim() : '';
}

/** Reads a reply with captions; one that only names a file is completed by that file's lines. */
export const readTranscript =
  (language: string) =>
  async (reply: unknown): Promise<ParsedTranscript> => {
    const parsed = parseMeetingTranscript(reply, { locale: language });
    if (parsed.transcript.length || !parsed.transcriptUrl) return parsed;
    const text = await readTranscriptText(parsed.transcriptUrl);
    return text ? parseMeetingTranscript(text, { locale: language }) : parsed;
  };
