/*
 * Lists the news of a security for a day and hands out single documents by id. The two routes lean
 * on the same store of documents, so an id from the list opens in the detail route, provided the
 * caller also names an accepted document type.
 */
import { documentsOf, findSecurityDocument } from '../../market/securityDocuments';
import { Reply, signedIn, type Service } from '../../service';

/** News, announcements and reports that the market's lists name. */
export const service: Service = {
  routes: {
    'POST /orvex/ainews/v2/resource/list': signedIn(({ body }) => {
      const { startDate = '', zoltCode } = Object(body) as { startDate?: string; zoltCode?: string };
      // Documents carry their dates without hyphens, so "2026-03-05" becomes "20260305". Without a
      // startDate the text is empty, every date starts with it, and nothing is filtered out.
      const day = startDate.slice(0, 10).replace(/-/g, '');
      // Some days bring nothing.
      const found = documentsOf(zoltCode, 'News').filter(({ date }) => date.startsWith(day));
      // The entries carry no document id themselves. Their tagIndex holds a number counted from 1,
      // and aigcIndex leads from that number to the id, so both must count the same list in the
      // same order.
      return {
        response: {
          aigcIndex: Object.fromEntries(found.map(({ id }, index) => [index + 1, id])),
          aiResultList: found.map(({ title, source, summary }, index) => ({
            id: `entry-${index + 1}`,
            tagIndex: [String(index + 1)],
            title,
            source,
            summary,
            time: '09:31:00',
          })),
        },
      };
    }),
    'POST /api/assets/document-detail': signedIn(({ body }) => {
      const { documentId, documentType } = Object(body) as { documentId?: string; documentType?: string };
      if (!documentId || !['news', 'na', 'qelm'].includes(String(documentType)))
        return new Reply(400, {
          code: 400,
          success: false,
          message: 'documentId and documentType are needed',
        });
      const found = findSecurityDocument(documentId);
      if (!found) return { code: 0, success: true, data: null };
      // A refusal differs from an unknown id: the latter is success with null data, this one a
      // plain answer with code 403 in its body.
      if (found.isRefused) return { code: 403, success: false, message: '用户没有该资讯的权限' };
      const { title, date, source, html, link, attachment } = found;
      return {
        code: 0,
        success: true,
        data: {
          title,
          date: date.slice(0, 8).replace(/(....)(..)(..)/, '$1-$2-$3'),
          source,
          content: html,
          ...(link && { originalLink: link }),
          ...(attachment && { attachment }),
        },
      };
    }),
  },
};
