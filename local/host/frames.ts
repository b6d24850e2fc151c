/**
 * What a document in a frame finds on a phone that puts its functions into every one: enough to take the session. It
 * travels as text, and runs before anything of the document.
 */
export function reachFrame(sessionId: string): void {
  const shellreq = (command: string) =>
    (JSON.parse(command) as { operate: string }).operate === 'getsessionid' ? sessionId : undefined;
  Object.assign(window, { zlobject: { shellreq } });
}

/** A page can't do what such a phone does, except for the documents that it writes itself. In journeys the browser does it. */
export function reachWrittenFrames(sessionId: string): void {
  const script = `<script>(${reachFrame})(${JSON.stringify(sessionId)})</script>`;
  const { prototype } = HTMLIFrameElement;
  const { setAttribute } = prototype;
  prototype.setAttribute = function (name, value) {
    const isDocument = name.toLowerCase() === 'srcdoc';
    const reached = () => `${value}`.replace(/^(<!doctype[^>]*>)?/i, (doctype) => doctype + script);
    setAttribute.call(this, name, isDocument ? reached() : value);
  };
  Object.defineProperty(prototype, 'srcdoc', {
    set(this: HTMLIFrameElement, html: string) {
      this.setAttribute('srcdoc', html);
    },
  });
}
