/*
 * Answers one report about a mainland company's managers in two shapes. Type "3" gives a single
 * row of pay and shares held by all together; any other type gives a row for each of `SEATS`.
 * Names and sums come from draws keyed by the company's code, and other securities get null.
 */
import { chance } from '../market/chance';
import { findSecurity } from '../market/securities';
import type { Reports } from './Report';

const FAMILY = '周吴郑王冯陈褚卫蒋沈韩杨'.split('');
const GIVEN = '建国 淑芬 志远 晓梅 立新 文华 海涛 静怡 德明 丽娟 子昂 雨桐'.split(' ');
/** "0101" is the board, "0201" the managers; others aren't told of. */
const SEATS = [
  ['0101', '董事长'],
  ['0101', '副董事长'],
  ['0101', '独立董事'],
  ['0101', '独立董事'],
  ['0201', '总经理'],
  ['0201', '副总经理'],
  ['0201', '财务总监'],
  ['0201', '董事会秘书'],
  ['0301', '监事会主席'],
] as const;
/**
 * Begins with a comma and breaks off before the post, because the name is put in front and the
 * duty behind.
 */
const INTRODUCTION =
  '，中国国籍，无境外永久居留权，工商管理硕士，高级经济师。历任公司生产部部长、销售公司总经理、副总经理，曾主持多项技术改造与渠道变革，现任公司';

export const reports: Reports = {
  'Cloud:Kv9:ManageCurrentAndDimission24': ({ zoltcode = '', type }) => {
    const security = findSecurity(zoltcode);
    if (security?.kind !== 'cn') return null;
    const draw = (name: string) => chance(`${security.code} ${name}`);
    if (type === '3') {
      const salary = Math.round(6e6 + 2e7 * draw('salary'));
      const holdingNumber = Math.round(security.shares * 0.001 * draw('held by managers'));
      return [{ holdingNumber, salary, averageSalary: salary / SEATS.length }];
    }
    return SEATS.map(([positionCode, duty], index) => {
      // Each seat has its own key. A draw of 0.5 takes place 6 of the twelve family names; draws
      // must stay below 1 or the place would lie past the end.
      const name =
        FAMILY[Math.floor(FAMILY.length * draw(`family ${index}`))] +
        GIVEN[Math.floor(GIVEN.length * draw(`given ${index}`))];
      return {
        _name: name,
        _duty: duty,
        _introduction: index % 4 === 3 ? '' : `${name}${INTRODUCTION}${duty}。`,
        positionCode,
        type: positionCode === '0101' ? 0 : 1,
        showOrder: index,
      };
    });
  },
};
