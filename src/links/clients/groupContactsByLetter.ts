/** The index of an address book. */
export const CONTACT_INDEX_LETTERS = [...'ABCDEFGHIJKLMNOPQRSTUVWXYZ#'];

/** Chinese names are sorted by their sound: each letter begins with this character. None begins with I, U or V. */
const PINYIN_LETTER_BOUNDARIES =
  'A吖 B八 C嚓 D咑 E妸 F发 G旮 H哈 J丌 K咔 L垃 M妈 N拏 O喔 P妑 Q七 R呥 S仨 T他 W穵 X夕 Y丫 Z帀'.split(' ');

const bySound = new Intl.Collator('zh-CN-u-co-pinyin');

function letterOf(name: string): string {
  // Letters with accents belong to those without.
  const [first = ''] = name.normalize('NFD');
  if (/[a-z]/i.test(first)) return first.toUpperCase();
  if (!/\p{Script=Han}/u.test(first)) return '#';
  const begun = PINYIN_LETTER_BOUNDARIES.filter(([, boundary]) => bySound.compare(boundary, first) <= 0);
  return begun[begun.length - 1]?.[0] ?? '#';
}

/** The letters under which there is somebody, in the order of the index; below each the clients stay in theirs. */
export function groupContactsByLetter<Client extends { name: string }>(clients: readonly Client[]) {
  const groups = new Map<string, Client[]>(CONTACT_INDEX_LETTERS.map((letter) => [letter, []]));
  for (const client of clients) groups.get(letterOf(client.name))?.push(client);
  return [...groups]
    .filter(([, members]) => members.length > 0)
    .map(([letter, members]) => ({ letter, clients: members }));
}
