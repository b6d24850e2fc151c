/*
 * Answers both parsing calls from the ids in the request alone, without opening a file.
 */
import { signedIn, type Service } from '../../service';

/** Reads documents and pictures that questions are asked about. */
export const service: Service = {
  routes: {
    'POST /unitedweb/JZoltSearch/dynamic/api/pdf/parse': signedIn(({ body }) => {
      // A missing body becomes an empty object, so docId is undefined and the code 1101.
      const { docId } = Object(Object(body).body) as { docId?: unknown };
      return { status: '0', body: { data: [{ code: docId ? 0 : 1101, docId }] } };
    }),
    'POST /unitedweb/JZoltSearch/dynamic/api/imageAnalysis': signedIn(({ body }) => {
      // Only the first picture's id decides the status.
      const { docIds } = Object(Object(body).body) as { docIds?: { id?: unknown }[] };
      return { status: docIds?.[0]?.id ? '0' : '1', body: {} };
    }),
  },
};
