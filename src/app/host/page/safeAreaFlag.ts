import { askManagedDocument } from '../zlobject';

/** The style sheet leaves the safe areas to the host while this attribute is set. */
const ATTRIBUTE = 'data-orvex-native-safe-area';

function update(): void {
  if (askManagedDocument('getOrvexSafeAreaProtocol') === 'harmony-native-safe-area-v1') {
    document.documentElement.setAttribute(ATTRIBUTE, 'v1');
  } else {
    document.documentElement.removeAttribute(ATTRIBUTE);
  }
}

export function startSafeAreaFlag(): void {
  update();
  window.addEventListener('orvexManagedDocumentReady', update);
}
