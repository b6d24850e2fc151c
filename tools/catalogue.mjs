// Puts the message tables together for the build and the tests.
import { existsSync, readFileSync } from 'node:fs';
import { fileURLToPath } from 'node:url';

const folder = fileURLToPath(new URL('../src/i18n/messages/', import.meta.url));

/** In the order of merging: where two tables share a key, the later text holds. */
export const TABLES = [
  'base',
  'growthPlan',
  'chat',
  'skills',
  'account',
  'profileMenu',
  'scheduledTasks',
  'wechatBot',
  'numericIds',
  'market',
  'experts',
  'meetings',
  'links',
  'connectors',
  'work',
  'workTasks',
  'extra',
];

function readLanguage(language) {
  const messages = {};
  for (const table of TABLES) {
    const file = `${folder}${language}/${table}.json`;
    if (existsSync(file)) Object.assign(messages, JSON.parse(readFileSync(file, 'utf8')));
  }
  return messages;
}

/** @returns {Record<string, [string | null, string | null]>} key to its Chinese and English text */
export function readCatalogue() {
  const zh = readLanguage('zh-CN');
  const en = readLanguage('en-US');
  const catalogue = {};
  // Sorted, since neighbours that begin alike travel lighter.
  for (const key of Object.keys({ ...zh, ...en }).sort()) catalogue[key] = [zh[key] ?? null, en[key] ?? null];
  return catalogue;
}

/** Characters that no text may hold: one between two texts, one in place of a missing text. */
const BETWEEN = '|';
const MISSING = '~';

function column(texts) {
  const clash = texts.find((text) => text?.includes(BETWEEN) || text === MISSING);
  if (clash) throw new Error(`The message "${clash}" holds a character that separates messages.`);
  return `${JSON.stringify(texts.map((text) => text ?? MISSING).join(BETWEEN))}.split('${BETWEEN}')`;
}

/** Each key without what it shares with the one before, whose length stands in its place as one digit. */
function restsOf(keys) {
  return keys.map((key, index) => {
    const before = keys[index - 1] ?? '';
    let shared = 0;
    while (shared < 35 && shared < before.length && key[shared] === before[shared]) shared += 1;
    return shared.toString(36) + key.slice(shared);
  });
}

/** Lays a language's texts under their keys. One that is missing is left out, so that another language can answer. */
const messagesOf = (keys) => `
  export function messagesOf(texts) {
    const messages = {};
    let key = '';
    ${column(restsOf(keys))}.forEach((rest, index) => {
      key = key.slice(0, parseInt(rest[0], 36)) + rest.slice(1);
      if (texts[index] !== '${MISSING}') messages[key] = texts[index];
    });
    return messages;
  }`;

const language = (texts) => `
  import { messagesOf } from 'orvex-messages/messagesOf';
  export const messages = messagesOf(${column(texts)});`;

/** What the first screen says, as long as no build has found out: all texts are loaded then. */
const START = JSON.stringify({ chunks: [], messages: { 'zh-CN': {}, 'en-US': {} } });

/**
 * The modules that the tables become, by name: the keys once, and each language's texts by themselves, side by side in
 * one long text, which travels a good deal lighter than a table. English shows Chinese where it has no text of its
 * own, and so holds it: a language answers for every key without the other.
 */
export function catalogueModules() {
  const catalogue = readCatalogue();
  const texts = Object.values(catalogue);
  return {
    'orvex-messages/messagesOf': messagesOf(Object.keys(catalogue)),
    'orvex-messages/zh-CN': language(texts.map(([zh]) => zh)),
    'orvex-messages/en-US': language(texts.map(([zh, en]) => en ?? zh)),
    'orvex-messages/start': `export const { chunks, messages } = JSON.parse('${START}');`,
  };
}

/** Keys stand in quotes, or are put together after a beginning that tells the family: `work.status.${state}`. */
const KEY_IN_CODE = /["'`]([\w.:-]+)(["'`]|\$\{)/g;
const KEY_WITHOUT_BEGINNING = /\b(?:t|translate)\(\s*(?:`\$\{|\w+ \+).*/;

/** Every message that these source files can ask for, in both languages. */
export function messagesUsedBy(files) {
  const names = new Set();
  const families = [];
  for (const file of files) {
    const code = readFileSync(file, 'utf8');
    const [unknown] = KEY_WITHOUT_BEGINNING.exec(code) ?? [];
    if (unknown) throw new Error(`${file} loads at the start: begin the key with fixed text in ${unknown}`);
    for (const [, name, end] of code.matchAll(KEY_IN_CODE)) {
      if (end === '${') families.push(name);
      else names.add(name);
    }
  }
  const used = Object.entries(readCatalogue()).filter(
    ([key]) =>
      names.has(key) ||
      names.has(key.replace(/_(one|other)$/, '')) ||
      families.some((beginning) => key.startsWith(beginning)),
  );
  const inLanguage = (texts) => Object.fromEntries(texts.filter(([, text]) => text !== null));
  return {
    'zh-CN': inLanguage(used.map(([key, [zh]]) => [key, zh])),
    'en-US': inLanguage(used.map(([key, [zh, en]]) => [key, en ?? zh])),
  };
}

/** A built file with its module `orvex-messages/start` filled in; null when it lies in another one. */
export function fillStart(code, start) {
  const place = `'${START}'`;
  return code.includes(place) ? code.replace(place, () => JSON.stringify(JSON.stringify(start))) : null;
}
