const take = (name: string) => document.querySelector<HTMLElement>(`.${name}`)!;

/** The page's parts, from top to bottom. Taken before a report comes in, whose markup may use the same classes. */
export const blocks = {
  'qelm-detail': take('qelm-detail'),
  'qelm-read': take('qelm-read'),
  'qelm-related': take('qelm-related'),
  'related-qelm-bottom': take('related-qelm-bottom'),
};
