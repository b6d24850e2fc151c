/*
 * Lists a security's documents in reverse order, one row each. The query text in paramv2 supplies
 * the code and also decides whether titles are filtered.
 */
import { documentsOf } from '../market/securityDocuments';
import type { Parameters, Reports } from './Report';

/** Reports of a period are a part of all announcements. */
const PERIODIC = /5403000000 OR/;

function listed({ paramv2 = '' }: Parameters) {
  // Takes what stands between "zoltcode:" and the next closing bracket, or an empty code without a
  // match.
  const [, code = ''] = /zoltcode:([^)]+)\)/.exec(paramv2) ?? [];
  const all = documentsOf(code, 'NA').reverse();
  return (PERIODIC.test(paramv2) ? all.filter(({ title }) => /年度|季度|业绩/.test(title)) : all).map(
    ({ id, date, title }) => ({
      id: [id],
      title: [title],
      'title-cn': title,
      rpgendatetime: date.replace(/(....)(..)(..)/, '$1-$2-$3 18:00:00'),
      date,
      attechmenturl: [],
      attechmentname: [],
    }),
  );
}

export const reports: Reports = { 'Ocean:GetList2': listed };
