/*
 * Builds the two fixed radio questions that a to-do carries while it waits for the user, worded in
 * the language of the request.
 */
import { wording, type Language } from '../agent/writing/facts';

/** What a member may need to know before it goes on. */
export function openQuestions(language: Language): object[] {
  const words = wording(language);
  // An option's value comes from its place: horizon-1 is three to six months in both languages,
  // and reordering the choices changes what a value means.
  const question = (id: string, zh: string, en: string, choices: [string, string][]) => ({
    id,
    question: words(zh, en),
    type: 'radio',
    options: choices.map(([label, english], index) => ({
      value: `${id}-${index}`,
      label: words(label, english),
    })),
  });
  return [
    question('horizon', '这份结论用于多长的投资周期？', 'What horizon is the conclusion for?', [
      ['一个月以内', 'Up to a month'],
      ['三到六个月', 'Three to six months'],
      ['一年以上', 'More than a year'],
    ]),
    question('focus', '更看重哪一方面？', 'What matters more?', [
      ['估值', 'Valuation'],
      ['成长', 'Growth'],
    ]),
  ];
}
