/*
 * Serves project files and press articles by path, and finds the passages of a source that contain
 * the same figures as a text. A citation request in mode "text" is answered at once, while one in
 * another mode only puts its references into `traces`. The status route then reports 'running'
 * until the waiting time is over and works out the result on each later poll. Both ways end in
 * `evidence`. A poll has to repeat the task id and file address of its request, since the two
 * together are the key.
 */
import { projectFile } from '../../agent/files/projectFile';
import { entitiesOf } from '../../agent/names';
import { documentText, findDocument } from '../../agent/writing/documents';
import { Reply, signedIn, type Call, type Service } from '../../service';
import { storedFile } from '../../storedFile';

/** A whole file takes the citation service a while. */
const TRACE_MS = 12_000;

interface CitationRequest {
  mode?: string;
  task_id?: string;
  file_uri?: string;
  content?: string;
  ref_files?: Reference[];
}

/**
 * `content` is the part that is searched for figures; in text mode `text` carries the title of the
 * document.
 */
interface Reference {
  text?: string;
  content?: string;
}

interface Trace {
  readyAt: number;
  references: Reference[];
}

/**
 * The key is the task id, a space and the file address. Entries stay after they are done, until
 * `reset` or a new request for the same pair.
 */
const traces = new Map<string, Trace>();

const originOf = ({ headers }: Call) => `http://${headers.host}`;

/** Passages that share a figure with the text: that is what a statement rests on. */
function evidence(text: string, references: Reference[]) {
  // A figure has at least two digits and ends in one: "12.5%." gives "12.5", and a lone "5" gives
  // nothing. `match` returns null when there are none, hence the empty list.
  const figures = new Set(text.match(/\d[\d,.]*\d/g) ?? []);
  // Figures are compared as written, so "1,200" does not find "1200". A full stop inside a number
  // does not end a sentence: "Up 12.5. " is one passage from 0 to 8, its last space left out of
  // `end`.
  const traced = references.flatMap(({ content = '' }, index) =>
    [...content.matchAll(/[^。]+?(?:。|\. |\.$)/g)]
      .filter(([sentence]) => [...figures].some((figure) => sentence.includes(figure)))
      .map(({ 0: sentence, index: start }) => ({ index, start, end: start + sentence.trimEnd().length })),
  );
  // No hit gives an empty list, which lets the `flatMap` in `fileTrace` drop sentences without
  // evidence.
  return traced.length ? [{ traced }] : [];
}

/** In running text, not in headings and tables. */
const SENTENCE = /(?<=^|[。.] ?)[^\n|#。.][^\n|。]*?(?:。|\.(?=\s|$))/gm;

function fileTrace(taskId: string, fileUri: string) {
  const trace = traces.get(`${taskId} ${fileUri}`);
  if (!trace) return { ok: true, status: '' };
  if (Date.now() < trace.readyAt) return { ok: true, status: 'running', task_id: taskId };
  // Takes what lies between "/project/" and a query or fragment: ".../project/a%20b.md?x=1" gives
  // "a%20b.md", decoded afterwards. An address without that part gives an empty path.
  const [, path = ''] = /\/project\/([^?#]+)/.exec(fileUri) ?? [];
  const file = projectFile(decodeURIComponent(path), '');
  const sentences = String(file?.body ?? '').match(SENTENCE) ?? [];
  const zolt_cites = sentences.flatMap((sentence) =>
    evidence(sentence, trace.references).map((cite) => ({ sentence, ...cite })),
  );
  return { ok: true, status: 'done', task_id: taskId, zolt_cites };
}

function requestCitation({ body }: Call) {
  const request = Object(body) as CitationRequest;
  const { mode, content = '', task_id = '', file_uri = '', ref_files: references = [] } = request;
  if (mode === 'text') {
    // Any document of the local world may be behind the passage that was selected.
    const about = [...new Set(entitiesOf(content).flatMap((line) => line.map(({ id }) => id)))];
    const language = /\p{Script=Han}/u.test(content) ? 'zh' : 'en';
    // Each entity needs both a news and a trend document in the chosen language, or reading
    // `title` throws. The `index` of a traced passage counts in this list, so the answer returns
    // the list as well.
    const evidences = about
      .flatMap((code) => [
        findDocument(`${code}-news-${language}`)!,
        findDocument(`${code}-trend-${language}`)!,
      ])
      .map((document) => ({ text: document.title, content: documentText(document) }));
    return { data: { ok: true, status: 'done', zolt_cites: evidence(content, evidences), evidences } };
  }
  // Asking again for the same pair replaces the references and starts the wait anew.
  traces.set(`${task_id} ${file_uri}`, { readyAt: Date.now() + TRACE_MS, references });
  return { data: { ok: true, status: 'pending', task_id } };
}

/** An article of the local press, for readers who follow a source to its origin. */
function article({ params }: Call) {
  const document = findDocument(params.id);
  if (!document) return new Reply(404, 'No such article.');
  const isChinese = params.id.endsWith('-zh');
  const page = `<!DOCTYPE html><html lang="${isChinese ? 'zh' : 'en'}"><head><meta charset="utf-8"><meta name="viewport" content="width=device-width"><title>${document.title}</title><style>body{max-width:640px;margin:0 auto;padding:24px 20px;font:17px/1.8 system-ui,sans-serif;color:#1d2129}h1{font-size:24px;line-height:1.4}small{color:#86909c}</style></head><body><h1>${document.title}</h1><small>${document.site[isChinese ? 0 : 1]} · ${document.date} · ${isChinese ? '演示数据' : 'demonstration data'}</small>${document.sentences.map((sentence) => `<p>${sentence}</p>`).join('')}</body></html>`;
  return new Reply(200, page, { 'content-type': 'text/html; charset=utf-8' });
}

/** What stands behind the sources, files and names of answers. */
export const service: Service = {
  routes: {
    'GET /trellin/estuary/:contextId/project/*': (call) => {
      const file = projectFile(call.params.rest, originOf(call));
      return file ? storedFile(file) : new Reply(404);
    },
    'GET /news/articles/:id': article,
    'POST /api/chat/citation': signedIn(requestCitation),
    'GET /api/citation/status': signedIn(({ query }) => ({
      data: fileTrace(query.get('task_id') ?? '', query.get('file_uri') ?? ''),
    })),
    'POST /api/tracking': () => ({ code: 200, message: 'success', data: null }),
    // Asked without JSON as a type.
    'POST /zstock_share/news/get_media_data': ({ body }) => ({
      docs: [{ code: [String(body).slice(0, 64)] }],
    }),
    'POST /zstock_share/ai/process_text': ({ body }) => ({
      status: '0',
      zoltNerPlugInfo: { succeed: true, data: entitiesOf(String(Object(body).text ?? '')) },
    }),
  },
  reset: () => traces.clear(),
};
