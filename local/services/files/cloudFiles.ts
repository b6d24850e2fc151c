/*
 * Serves each user's personal cloud space, and the files shared from it and from projects. Most
 * routes go through onSpace, which finds the caller's space, runs a handler on it and turns a
 * Refusal into a reply. Sharing puts a file's content in a second map under a new id, and the
 * download route looks there before it tries the caller's own space. Attachments of questions
 * reach the same spaces through libraryFile.
 */
import { randomUUID } from 'node:crypto';
import { projectFile } from '../../agent/files/projectFile';
import { PersonalSpace, Refusal, type CloudEntry, type Content } from '../../cloud/PersonalSpace';
import { seededSpace } from '../../cloud/seededSpace';
import { Reply, signedIn, type Call, type Service } from '../../service';
import { storedFile } from '../../storedFile';
import type { User } from '../../world';

const PAGE_SIZE = 50;
const PERSONAL = '/api/trellin/repos/personal-space';

/**
 * By login name. A space is made at its first use and kept until the reset.
 */
const spaces = new Map<string, PersonalSpace>();
/** Copies that everybody may read, by their id. */
const shared = new Map<string, { name: string; content: Content }>();

function spaceOf({ loginname }: User): PersonalSpace {
  const known = spaces.get(loginname);
  if (known) return known;
  const space = loginname === 'lin.yue' ? seededSpace() : new PersonalSpace();
  spaces.set(loginname, space);
  return space;
}

/** What somebody keeps in the cloud under this id. */
export const libraryFile = (fileId: string, user: User): Content | undefined =>
  spaceOf(user).findFile(fileId)?.read?.();

type Handler = (space: PersonalSpace, body: Record<string, string>, call: Call) => unknown;

const onSpace = (handler: Handler) =>
  signedIn((call, user) => {
    try {
      // The catch sees only what a handler throws before it returns. A handler that returned a
      // promise would need an await here for its Refusal to become a reply.
      return handler(spaceOf(user), Object(call.body), call);
    } catch (error) {
      // Any other error is passed on, so that a defect doesn't look like a refusal.
      if (!(error instanceof Refusal)) throw error;
      return new Reply(error.status, { code: error.status, message: error.message });
    }
  });

const success = { code: 200, data: { success: true } };

/**
 * An entry without read is a folder. The size of a file is counted in bytes from its content, so
 * every file on a listed page is read.
 */
function describe({ path, fileId, updatedAt, read }: CloudEntry) {
  const entry = { path, name: path.slice(path.lastIndexOf('/') + 1), update_at: updatedAt };
  if (!read) return { ...entry, type: 'dir' };
  return { ...entry, type: 'file', file_id: fileId, size: Buffer.byteLength(read().body) };
}

/** Cursors tell where the next page begins, and nothing else understands them. */
function tree(space: PersonalSpace, _body: unknown, { query }: Call) {
  // "after-50" starts at entry 50, no cursor at 0. With 120 entries the pages start at 0, 50 and
  // 100, and the last has no next cursor because 150 is past the end.
  const start = Number(query.get('cursor')?.replace('after-', '') ?? 0);
  const entries = space.list(query.get('path') ?? '');
  const next = start + PAGE_SIZE;
  return {
    code: 200,
    data: { items: entries.slice(start, next).map(describe) },
    pagination: {
      has_more: next < entries.length,
      next_cursor: next < entries.length ? `after-${next}` : '',
    },
  };
}

/**
 * One maker for the folder and the file route; isFolder tells the space which of them was called.
 * The reply is success unless the space throws.
 */
const move = (isFolder: boolean) =>
  onSpace((space, { path, to_path: target }) => {
    space.move(path, target, isFolder);
    return success;
  });

const remove = (isFolder: boolean) =>
  onSpace((space, { path }) => {
    space.remove(path, isFolder);
    return success;
  });

interface FileName {
  type?: 'path' | 'file_id';
  repo_id?: string;
  path?: string;
  file_id?: string;
}

/**
 * Without a slash lastIndexOf gives -1, so the slice starts at 0 and the whole path is the name.
 */
const lastName = (path: string) => path.slice(path.lastIndexOf('/') + 1);

/** A file as requests name it: by its id in the library, or by its path in a conversation's project. */
function findFile(space: PersonalSpace, { type, path = '', file_id: fileId = '' }: FileName) {
  if (type === 'file_id') {
    // A folder's id gives undefined, just as an unknown one does, so callers treat both as a
    // missing file.
    const entry = space.findFile(fileId);
    return entry?.read && { name: lastName(entry.path), content: entry.read() };
  }
  // Only a leading "project/" is cut off: "project/zh/a.pdf" is looked up as "zh/a.pdf".
  const content = projectFile(path.replace(/^project\//, ''), '');
  return content && { name: lastName(path), content };
}

function share(space: PersonalSpace, body: { files?: unknown }) {
  // Each file has its own result, in the order of the request, so a missing one doesn't stop the
  // others. Anything but a list gives no results.
  const results = (Array.isArray(body.files) ? (body.files as FileName[]) : []).map((named) => {
    const file = findFile(space, named);
    if (!file) return { success: false, message: '文件不存在' };
    const id = randomUUID();
    // The content was read just now, so the link keeps working when the entry in the space is
    // later moved or removed.
    shared.set(id, file);
    return { success: true, file_id: id, name: file.name };
  });
  return { code: 200, data: { results } };
}

function readContent({ params: { id, name }, user }: Call) {
  // A shared copy needs no session, but both the id and the name in the address must match.
  const open = shared.get(id);
  if (open?.name === name) return open.content;
  // Otherwise the id may belong to the caller's own library. This needs a signed-in user and the
  // matching name, and a folder still gives nothing.
  const own = user && spaceOf(user).findFile(id);
  return own && lastName(own.path) === name ? own.read?.() : undefined;
}

/** The personal space of the cloud, and the files that were shared from it and from projects. */
export const service: Service = {
  routes: {
    [`GET ${PERSONAL}/tree`]: onSpace(tree),
    [`POST ${PERSONAL}/directories/create`]: onSpace((space, { path, name }) => {
      const place = path ? `${path}/${name}` : name;
      // Creating a folder that exists is no error: the reply gives its path and says that nothing
      // was created.
      if (space.has(place)) return { code: 200, data: { created: false, path: place } };
      return { code: 200, data: { created: true, path: space.add(place).path } };
    }),
    [`POST ${PERSONAL}/directories/move`]: move(true),
    [`POST ${PERSONAL}/directories/delete`]: remove(true),
    [`POST ${PERSONAL}/files/move`]: move(false),
    [`POST ${PERSONAL}/files/delete`]: remove(false),
    /** The bytes are the body. */
    [`POST ${PERSONAL}/files/upload`]: onSpace((space, _body, { query, bytes, headers }) => {
      const [path, name] = [query.get('path'), query.get('name') ?? ''];
      // The new entry's reader hands back these same bytes each time, with the type that the
      // request's header named.
      const content = { type: headers['content-type'] ?? 'application/octet-stream', body: bytes };
      return { code: 200, data: describe(space.add(path ? `${path}/${name}` : name, () => content)) };
    }),
    'POST /api/trellin/pan/files/clone': onSpace((space, body) => {
      // The target path includes the new file's name, unlike an upload, where folder and name come
      // apart.
      const { source, target } = body as unknown as { source: FileName; target: FileName };
      const file = findFile(space, source);
      if (!file) throw new Refusal(404, '文件不存在');
      return { code: 200, data: describe(space.add(target.path ?? '', () => file.content)) };
    }),
    'POST /api/trellin/pan/files/share': onSpace(share),
    'GET /trellin/files/:id/:name': (call) => {
      const file = readContent(call);
      return file ? storedFile(file) : new Reply(404, { code: 404, message: '文件不存在' });
    },
  },
  reset() {
    spaces.clear();
    shared.clear();
  },
};
