/*
 * Serves AI findings about a company in two steps: first the cards without their text, then the
 * full text of one card. Both routes ask insightsOf for the same code and language, and the
 * detailId put together for a card is put together again to find it, so the two places must build
 * it alike.
 */
import { insightDate, insightsOf } from '../../market/insights';
import { type Call, signedIn, type Service } from '../../service';

const inEnglish = ({ headers }: Call) => headers['zolt-language'] === 'en-US';

/** What an AI finds out about companies. */
export const service: Service = {
  routes: {
    'GET /api/assets/stock-detail/qarn-kv5/ai-insight/cards': signedIn((call) => {
      const code = call.query.get('zoltCode') ?? '';
      const cards = insightsOf(code, inEnglish(call)).map(({ content: _content, ...card }, place) => ({
        ...card,
        priority: place + 1,
        detailId: `${code}-${card.tagNo}`,
        date: insightDate(),
        publishedAt: `${insightDate()} 09:31`,
      }));
      return { code: 0, success: true, data: cards };
    }),
    'GET /api/assets/stock-detail/qarn-kv5/ai-insight/detail': signedIn((call) => {
      const [code, id] = [call.query.get('zoltCode') ?? '', call.query.get('detailId') ?? ''];
      // The id is compared whole, not split at the hyphen. An id that fits no card gives an empty
      // list and still counts as success.
      const found = insightsOf(code, inEnglish(call)).find(({ tagNo }) => id === `${code}-${tagNo}`);
      const data = found
        ? [
            {
              title: found.keyword,
              date: insightDate(),
              content: JSON.stringify({ content: found.content }),
              abstract: found.conclusion,
            },
          ]
        : [];
      return { code: 0, success: true, data };
    }),
  },
};
