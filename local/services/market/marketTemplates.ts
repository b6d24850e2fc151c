/*
 * Fills content templates with present market figures. The route reads a template's id and
 * argument out of one condition string, picks the function from a table and wraps what it returns;
 * a template decides for itself whether its content is an object or JSON text.
 */
import { hotTopics } from '../../market/hotTopics';
import { thesisOf } from '../../market/insights';
import { quoteOf } from '../../market/prices';
import { findSecurity, securities } from '../../market/securities';
import { Reply, signedIn, type Service } from '../../service';

/** What people trade today: topics, with their index. */
const picks = () => ({
  topics: hotTopics.slice(0, 3).map(([code, title, , summary]) => ({
    zoltcode: code,
    name: findSecurity(code)?.name ?? title,
    description: summary,
  })),
});

/**
 * The five Hong Kong securities with the highest turnover. The filter makes a new array, so
 * sorting leaves the shared list in its order.
 */
const ranking = () => ({
  data: securities
    .filter(({ kind }) => kind === 'hk')
    .sort((a, b) => quoteOf(b).turnover - quoteOf(a).turnover)
    .slice(0, 5)
    .map((security) => ({
      stock_code: security.code,
      stock_name: security.name,
      label: { tag: findSecurity(security.sectors[0])?.name.replace(/\[HK\]|指数/g, '') ?? '' },
    })),
});

/** Some templates hand their content over as JSON within the JSON. */
const templates: Record<string, (arg: string, english: boolean) => unknown> = {
  A302: (arg, english) => JSON.stringify({ content: thesisOf(arg, english) }),
  A114: picks,
  // Encoded twice: the reader parses the content, and then the content inside it.
  A113: () => JSON.stringify({ content: JSON.stringify(ranking()) }),
};

/** Texts that editors lay out, filled with the market's present figures. */
export const service: Service = {
  routes: {
    'POST /smarteditor/usertemplate/data/getMetaKg': signedIn(({ body, headers }) => {
      const { condition = '', sessionId } = Object(body) as { condition?: string; sessionId?: string };
      // "templateId:A302 AND arg:600519.SH" gives A302 and 600519.SH. A condition of another shape
      // leaves the id empty and ends in FAIL below.
      const [, id = '', arg = ''] = /^templateId:(\w+)(?: AND arg:(.+))?$/.exec(condition) ?? [];
      const template = templates[id];
      // The session in the body has to match the one in the header; a mismatch gets the same
      // answer as an unknown template.
      if (sessionId !== headers.zoltsessionid || !template)
        return new Reply(200, { status: 'FAIL', result: null });
      return {
        status: 'SUCCESS',
        result: { data: [{ content: template(arg, headers['zolt-language'] === 'en-US') }] },
      };
    }),
  },
};
