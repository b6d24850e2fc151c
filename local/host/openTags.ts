import { localHost } from './calls';

/** They open the phone's app, or a mini-program; each must say which. */
const TARGETS = {
  'wx-open-launch-app': 'appid',
  'wx-open-launch-weapp': 'username',
};
type Name = keyof typeof TARGETS;

let allowed: readonly string[] = [];

/** WeChat fills the tags that a signed page has named, and no others. */
export function allowOpenTags(names: readonly string[]): void {
  allowed = names;
}

/** A tag that WeChat draws by the template within, in a place that the page can't reach. */
class OpenTag extends HTMLElement {
  connectedCallback(): void {
    // The page listens, and puts the template in, only once the tag is there.
    setTimeout(() => this.draw());
  }

  private draw(): void {
    const name = this.localName as Name;
    const attribute = TARGETS[name];
    const template = this.querySelector('script[type="text/wxtag-template"]')?.textContent;
    const reason = [
      [!allowed.includes(name), 'permission denied'],
      [!this.getAttribute(attribute), `invalid ${attribute}`],
      [!template, 'no template'],
    ].find(([isWrong]) => isWrong)?.[1];
    if (reason) {
      this.tell('error', { errMsg: `${name}:fail, ${reason}` });
      return;
    }
    const place = this.shadowRoot ?? this.attachShadow({ mode: 'open' });
    place.innerHTML = template ?? '';
    place.addEventListener('click', () => {
      const attributes = this.getAttributeNames().map((one) => [one, this.getAttribute(one)]);
      localHost.calls.push({ member: name, args: [Object.fromEntries(attributes)] });
      this.tell('launch', {});
    });
    this.tell('ready', {});
  }

  private tell(event: string, detail: object): void {
    this.dispatchEvent(new CustomEvent(event, { detail }));
  }
}

export function defineOpenTags(): void {
  // A class serves one name only.
  for (const name of Object.keys(TARGETS)) customElements.define(name, class extends OpenTag {});
}
