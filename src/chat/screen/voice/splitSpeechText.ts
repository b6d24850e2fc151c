const MAX_LENGTH = 300;

const SENTENCE_END = /[。！？!?；;\n]/;
const NUMBER_PART = /[\d.,%+\-¥￥$€£]/;
const isDigit = (character = '') => /\d/.test(character);

/** Behind the last sentence that fits, else behind the last word, else anywhere. */
function findCut(characters: string[], start: number, end: number): number {
  let wordEnd = 0;
  for (let index = end - 1; index >= start; index -= 1) {
    const character = characters[index];
    const isPoint = character === '.' && !(isDigit(characters[index - 1]) && isDigit(characters[index + 1]));
    if (isPoint || SENTENCE_END.test(character)) return index + 1;
    if (!wordEnd && /\s/.test(character)) wordEnd = index + 1;
  }
  return wordEnd || end;
}

/** A number is read in one go, when it fits. */
function keepNumberWhole(characters: string[], start: number, cut: number, length: number): number {
  const isPart = (index: number) => index >= 0 && NUMBER_PART.test(characters[index] ?? '');
  if (!isPart(cut - 1) || !isPart(cut)) return cut;
  let [first, last] = [cut, cut];
  while (isPart(first - 1)) first -= 1;
  while (isPart(last)) last += 1;
  return first > start && last - first <= length ? first : cut;
}

/** Cuts a text into pieces for the speech service, counted in characters as people see them. */
export function splitSpeechText(text: string, length = MAX_LENGTH): string[] {
  const characters = Array.from(text.replace(/\r\n?/g, '\n').trim());
  const pieces: string[] = [];
  for (let start = 0; start < characters.length;) {
    const end = start + length;
    const cut =
      end >= characters.length
        ? characters.length
        : keepNumberWhole(characters, start, findCut(characters, start, end), length);
    pieces.push(characters.slice(start, cut).join('').trim());
    start = cut;
  }
  return pieces.filter(Boolean);
}
