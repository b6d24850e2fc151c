// @vitest-environment jsdom
import { expect, it } from 'vitest';
import { cleanReport } from './cleanReport';

it('lets no part of a formula be a link', () => {
  const link = 'href="https://a.example/" xlink:href="https://a.example/"';
  const report = cleanReport(`<p><math ${link}><mi ${link}>x</mi></math></p>`);
  expect(report.querySelector('mi')!.textContent).toBe('x');
  expect([...report.querySelectorAll('*')].flatMap((one) => one.getAttributeNames())).toEqual([]);
});
