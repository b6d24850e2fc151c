// Documents of strangers. They are shown in a frame of their own (`HtmlFrame`), and this makes them fit for it.

/** Nothing of it runs or loads yet. */
export const parseHtml = (html: string): Document => new DOMParser().parseFromString(html, 'text/html');

/** What the document's relative addresses count from. Comes first: what stood before it would load from our own page. */
export function setBase(page: Document, href: string): void {
  page.querySelectorAll('base').forEach((element) => element.removeAttribute('href'));
  const element = page.createElement('base');
  element.setAttribute('href', href);
  page.head.prepend(element);
}

/** Links within the document would leave it: with a base they count from there. */
function keepAnchorsInside(page: Document): void {
  page.querySelectorAll('a[href^="#"]').forEach((link) => {
    link.setAttribute('href', `about:srcdoc${link.getAttribute('href')}`);
  });
}

/**
 * Some hosts put their objects into every frame, also into one that is a stranger to the page. This runs before anything
 * of the document. A frame that the document opens itself has them again; only the host can close that.
 */
const WITHOUT_HOST = `for (const name of ['zlobject', '__orvexManagedDocument', 'webkit', 'dsBridge', '_dsbridge']) {
  try { delete window[name]; } catch {}
  try { if (window[name]) Object.defineProperty(window, name, { value: undefined }); } catch {}
}
document.currentScript.remove();`;

function takeHostAway(page: Document): void {
  const script = page.createElement('script');
  script.textContent = WITHOUT_HOST;
  page.head.prepend(script);
}

/** The document for a frame in which its scripts may run. Comes last: nothing may be put before what this puts first. */
export function frameHtml(page: Document): string {
  keepAnchorsInside(page);
  takeHostAway(page);
  return (page.doctype ? '<!DOCTYPE html>\n' : '') + page.documentElement.outerHTML;
}
