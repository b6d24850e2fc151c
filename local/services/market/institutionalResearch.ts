/*
 * Answers two questions about a company's meetings with institutions: which questions were asked,
 * and which keywords came up with what weight. Both routes look the company up through companyIn
 * and share one refusal when it yields none.
 */
import { chance } from '../../market/chance';
import { findSecurity } from '../../market/securities';
import { signedIn, type Service } from '../../service';

const QUESTIONS = [
  '今年产能利用率如何，明年有无扩产计划？',
  '海外市场的收入占比未来会怎样变化？',
  '原材料价格对毛利率有多大影响？',
];
const WORDS =
  '产能 毛利率 海外市场 研发投入 订单 渠道库存 分红 新产品 人工智能 成本 回购 客户结构 政策 供应链 减值 汇率'.split(
    ' ',
  );

/**
 * Object() turns a missing body into an empty object, so reading the code cannot throw. Securities
 * of a kind other than "cn" count as not found.
 */
const companyIn = (body: unknown) => {
  const security = findSecurity(String((Object(body) as { zoltCode?: unknown }).zoltCode ?? ''));
  return security?.kind === 'cn' ? security : undefined;
};
const nothing = { isSuccess: false, resultCode: '-1', errorMessage: '', data: null };

/** What institutions asked companies about. */
export const service: Service = {
  routes: {
    'POST /MobQarnAppWeb/api/instResearch/queryOrvexHotTitles': signedIn(({ body }) => {
      const company = companyIn(body);
      if (!company) return nothing;
      const first = Math.floor(3 * chance(`${company.code} asked`));
      // The remainder wraps past the end: a first of 2 picks the third question and then the
      // first, so the two differ.
      const hotQ = [first, first + 1].map((index) => QUESTIONS[index % QUESTIONS.length]);
      return { isSuccess: true, resultCode: '0', data: { hotQ } };
    }),
    'POST /MobQarnAppWeb/api/instResearch/queryOrvexCloudWords': signedIn(({ body }) => {
      const company = companyIn(body);
      if (!company) return nothing;
      const data = WORDS.map((keyword) => ({
        keyword,
        weight: Math.round(100 * chance(`${company.code} ${keyword}`)),
      }));
      return { isSuccess: true, resultCode: '0', data };
    }),
  },
};
