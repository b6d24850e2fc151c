import createPurifier from 'dompurify';

const purifier = createPurifier(window);

// Tags are told apart by all that they carry, so they keep it; they aren't links, and no address in them is followed.
purifier.addHook('uponSanitizeAttribute', (element, attribute) => {
  if (element.localName === 'ai') attribute.forceKeepAttr = !attribute.attrName.startsWith('on');
  // On iOS any part of a formula may be a link, which `openLink` wouldn't notice.
  if (element.namespaceURI?.endsWith('/MathML') && attribute.attrName.endsWith('href'))
    attribute.keepAttr = false;
});

/** A report's markup without whatever could run or lead away: it stands beside the phone's own functions. */
export const cleanReport = (html: string): DocumentFragment =>
  purifier.sanitize(html, {
    ADD_TAGS: ['ai', 'w-link'],
    FORBID_TAGS: ['form'],
    FORCE_BODY: true,
    RETURN_DOM_FRAGMENT: true,
  }) ?? document.createDocumentFragment();
