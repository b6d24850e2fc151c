/** The list with the entry or, when it is there already, without it. */
export function toggled<Entry>(list: readonly Entry[], entry: Entry, key: keyof Entry): Entry[] {
  const others = list.filter((one) => one[key] !== entry[key]);
  return others.length < list.length ? others : [...list, entry];
}
