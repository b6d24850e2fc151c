/*
 * Answers one fixed kind of data query with the changed figures of a company, taken from a
 * constant table and dated with the current day.
 */
import { findSecurity } from '../../market/securities';
import { signedIn, type Service } from '../../service';

const CHANGES = [
  ['毛利率', '26.1%（上次 25.3%）', '储能占比提升', '毛利率提升主要来自储能。'],
  ['资本开支', '350 亿元（上次 320 亿元）', '匈牙利工厂提前投产', '全年资本开支约 350 亿元。'],
];

/** Which figures of a company have changed since it last spoke of them. */
export const service: Service = {
  routes: {
    'POST /aggregation/dataAgent/data/query': signedIn(({ body }) => {
      const { serviceId, params } = Object(body) as { serviceId?: string; params?: { condition?: string } };
      // The code is cut out of the condition text: "templateId:T414 AND arg:300750.SZ" yields
      // 300750.SZ. Any other wording yields undefined and is refused below.
      const code = /^templateId:T414 AND arg:(\S+)$/.exec(params?.condition ?? '')?.[1];
      const security = serviceId === '203600' && code ? findSecurity(code) : undefined;
      if (!security) return { code: 400, message: '查询条件错误', data: null };
      const rows = CHANGES.map(([metric, change, changeReason, keyStatement]) => ({
        metric,
        change,
        changeReason,
        keyStatement,
        statementDate: new Date().toISOString().slice(0, 10),
        detail: { meeting_id: '2', meeting_title: `${security.name}业绩说明会`, meeting_url: '' },
      }));
      // A known security without changes is a success with no rows, not an error.
      return { code: 0, data: { rows: security.code === '300750.SZ' ? rows : [] } };
    }),
  },
};
