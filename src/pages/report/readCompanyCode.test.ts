import { expect, it } from 'vitest';
import { readCompanyCode } from './readCompanyCode';

it.each([
  ['{"companycode":"C10342","name":"a: b, {c}"}', 'C10342'],
  [`{companycode:'C10342',name:'…'}`, 'C10342'],
  [`{ name: "it's", 'companycode' : '00123', }`, '00123'],
  [`{companycode:'say "it\\'s"'}`, `say "it's"`],
  ['{"companycode":10342}', 10342],
  ['{companycode:null}', undefined],
  [`{name:'companycode:1'}`, undefined],
  ['{companycode:alert(1)}', undefined],
  ['', undefined],
  [null, undefined],
])('reads %s', (parm, code) => {
  expect(readCompanyCode(parm)).toBe(code);
});
