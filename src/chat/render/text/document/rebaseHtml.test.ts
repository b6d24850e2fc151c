// @vitest-environment jsdom
import { beforeEach, describe, expect, it } from 'vitest';
import { PRODUCT_ORIGIN } from '~/app/base/settings';
import { rebaseHtml } from './rebaseHtml';

const parse = (html: string) => new DOMParser().parseFromString(html, 'text/html');
const project = `${PRODUCT_ORIGIN}/trellin/estuary/c1/project`;

describe('a page in the folder of its project', () => {
  beforeEach(() => window.history.replaceState(null, '', '/?trellin-file-secret=s3'));

  it.each([
    ['a picture beside it', 'a.png', `${project}/out/a.png?redirect=false&trellin-file-secret=s3`],
    [
      'one from the project folder',
      '/project/b.png',
      `${project}/b.png?redirect=false&trellin-file-secret=s3`,
    ],
    ['one that is signed', 'a.png?X-OSS-Date=1', `${project}/out/a.png?X-OSS-Date=1`],
    ['one that climbs out', '../../secret.png', null],
    ['one that climbs out in disguise', '..%2f..%2fsecret.png', null],
    ['one that climbs out below the project folder', '/project/../x.png', null],
    [
      'one that names another host below the project folder',
      '/project///evil.example/x.png',
      `${project}///evil.example/x.png?redirect=false&trellin-file-secret=s3`,
    ],
    ['one elsewhere', 'https://pictures.example/x.png', 'https://pictures.example/x.png'],
    ['one elsewhere without its scheme', '//pictures.example/x.png', 'https://pictures.example/x.png'],
    ['one within the page', 'data:image/png;base64,AA', 'data:image/png;base64,AA'],
    ['a place in the page', '#top', '#top'],
  ])('%s', (_name, address, expected) => {
    const page = parse(`<img src="${address}">`);
    expect(rebaseHtml(page, `${project}/out/report.html?v=1`)).toBe(true);
    expect(page.querySelector('img')!.getAttribute('src')).toBe(expected);
    expect(page.querySelector('base')!.getAttribute('href')).toBe(`${project}/out/report.html`);
  });

  it.each([
    ['inside the project', '../pictures/', `${project}/pictures/`],
    ['outside it', '/elsewhere/', `${project}/out/report.html`],
  ])('a base of its own %s', (_name, base, expected) => {
    const page = parse(`<base href="${base}"><p>`);
    rebaseHtml(page, `${project}/out/report.html`);
    expect([...page.querySelectorAll('base')].map((element) => element.getAttribute('href'))).toEqual([
      expected,
      null,
    ]);
  });
});

it.each([
  ['names no place', '', false, 'about:blank', 'a.png'],
  ['names a place with a password', '<base href="https://u:p@x.example/">', false, 'about:blank', 'a.png'],
  [
    'names its place',
    '<base href="https://x.example/r/">',
    true,
    'https://x.example/r/',
    'https://x.example/r/a.png',
  ],
])('a shared file that %s', (_name, base, isFound, expected, picture) => {
  const page = parse(`${base}<img src="a.png">`);
  expect(rebaseHtml(page, `${PRODUCT_ORIGIN}/trellin/files/f1/report.html`)).toBe(isFound);
  expect(page.querySelector('base')!.getAttribute('href')).toBe(expected);
  expect(page.querySelector('img')!.getAttribute('src')).toBe(picture);
});
