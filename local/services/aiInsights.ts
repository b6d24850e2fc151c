import { isCompany } from '../market/companyFigures';
import { insightDate, insightsOf, thesisIn } from '../market/insights';
import { findSecurity } from '../market/securities';
import { type Call, Reply, signedIn, type Service } from '../service';

const inEnglish = ({ headers }: Call) => headers['zolt-language'] === 'en-US';

/** Texts of editors, by the number of their template. A screen that needs another one adds it here. */
const templates: Record<string, (arg: string, english: boolean) => object[]> = {
  A302: (arg, english) => {
    const security = findSecurity(arg);
    return security && isCompany(security)
      ? [{ content: JSON.stringify({ content: thesisIn(english) }) }]
      : [];
  },
};

/** What an AI finds out about companies, and what editors say. */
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
    'POST /smarteditor/usertemplate/data/getMetaKg': signedIn((call) => {
      const { condition = '' } = Object(call.body) as { condition?: string };
      const [, id = '', arg = ''] = /^templateId:(\w+)(?: AND arg:(.+))?$/.exec(condition) ?? [];
      const read = templates[id];
      if (!read) return new Reply(400, { status: 'FAILED', message: `Unknown template: ${condition}` });
      return { status: 'SUCCESS', result: { data: read(arg, inEnglish(call)) } };
    }),
  },
};
