import { forget, memoriesOf, resetMemories } from '../../account/memories';
import { signedIn, type Service } from '../../service';

const ABSTRACT_LENGTH = 200;

const done = (data: unknown) => ({ code: 0, success: true, message: 'success', data });
const unknownPath = { code: 404, success: false, message: '记忆不存在', data: null };

/** What the assistant remembers about its users. They lie in folders, which are listed, too. */
export const service: Service = {
  routes: {
    'GET /api/memory/list': signedIn(({ query }, { userid }) => {
      const documents = memoriesOf(userid);
      const folders = new Set(documents.flatMap(({ path }) => /^(.+)\//.exec(path)?.[1] ?? []));
      const records = [
        ...Array.from(folders, (path) => ({ path, isDir: true })),
        ...documents.map(({ path, category, content }) => ({
          path,
          isDir: false,
          category,
          // How it begins, up to the first table.
          abstract: content.split('\n|', 1)[0].slice(0, ABSTRACT_LENGTH),
        })),
      ];
      return done({ records: records.slice(0, Number(query.get('limit')) || undefined) });
    }),
    'GET /api/memory/detail': signedIn(({ query }, { userid }) => {
      const memory = memoriesOf(userid).find(({ path }) => path === query.get('path'));
      return memory ? done(memory.content) : unknownPath;
    }),
    'POST /api/memory/delete': signedIn(({ body }, { userid }) => {
      const { path } = Object(body) as { path?: unknown };
      return forget(userid, String(path)) ? done(true) : unknownPath;
    }),
  },
  reset: resetMemories,
};
