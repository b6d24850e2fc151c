/**
 * One step back closes the uppermost layer that the page has drawn over itself, instead of leaving the page. Hosts and
 * browsers go by the entries of the history, so every open layer has one on top of the page's. It copies the page's
 * entry: address and key stay the same, and only the height tells how many layers lie over the page there.
 *
 * Layers and entries are brought in line after every change, since steps in the history take their time: a layer that
 * refused to close gets its entry back, and an entry whose layer has closed by itself is taken away.
 */
interface EntryState {
  key?: string;
  idx?: number | null;
  layerHeight?: number;
}

interface Place {
  page: string;
  height: number;
}

/** A host may do something else about a step than to move in the history. */
const STEP_TIMEOUT_MS = 1000;
/** Until the last page is gone, with the layers over it. */
const PAGE_CHANGE_MS = 100;

/** Ways to close what is open, the uppermost last. */
const layers: { close: () => void }[] = [];
/** They leave the page, and must not meet the entries of layers. */
const leavings: (() => void)[] = [];

function readPlace(): Place {
  const state: EntryState | null = window.history.state;
  return { page: `${state?.idx} ${state?.key}`, height: state?.layerHeight ?? 0 };
}

let isStarted = false;
let place: Place = { page: '', height: 0 };
let stepTimer: ReturnType<typeof setTimeout> | undefined;
let alignTimer: ReturnType<typeof setTimeout> | undefined;
/** Entries of layers are being taken away. */
let isTidying = false;
/** Where the host has led the page meanwhile, by changing the address. */
let overtakenBy: string | undefined;

/** After the current event at the earliest, when the screens have followed it. */
function alignSoon(delayMs = 0): void {
  clearTimeout(alignTimer);
  alignTimer = setTimeout(align, delayMs);
}

function endStep(): void {
  clearTimeout(stepTimer);
  stepTimer = undefined;
  isTidying = false;
  overtakenBy = undefined;
  alignSoon();
}

/** Everything else waits until the history has moved. */
function step(move: () => void): void {
  stepTimer = setTimeout(endStep, STEP_TIMEOUT_MS);
  move();
}

function align(): void {
  if (!isStarted || stepTimer !== undefined) return;
  place = readPlace();
  const surplus = place.height - (leavings.length > 0 ? 0 : layers.length);
  if (surplus > 0) {
    isTidying = true;
    step(() => window.history.go(-surplus));
    return;
  }
  const leave = leavings.shift();
  if (leave) {
    alignSoon(leavings.length > 0 ? 0 : PAGE_CHANGE_MS);
    leave();
    return;
  }
  while (place.height < layers.length) {
    place.height += 1;
    window.history.pushState({ ...window.history.state, layerHeight: place.height }, '');
  }
}

function handlePop(event: PopStateEvent): void {
  const from = place;
  place = readPlace();
  if (overtakenBy !== undefined) {
    // The steps back still end where they were to lead. Nobody else needs to hear of it.
    event.stopImmediatePropagation();
    const hash = overtakenBy;
    endStep();
    window.location.hash = hash;
    return;
  }
  if (stepTimer !== undefined) {
    if (isTidying && place.page !== from.page) overtakenBy = window.location.hash;
    else endStep();
    return;
  }
  if (place.page === from.page && place.height < from.height) {
    for (const { close } of layers.slice(place.height).reverse()) close();
  }
  alignSoon();
}

/** Before anything is drawn. A page that was loaded anew has no layers, but may stand on the entry of one. */
export function startLayerEntries(): void {
  if (isStarted) return;
  isStarted = true;
  window.addEventListener('popstate', handlePop);
  alignSoon();
}

/** A step back calls `close`. Returns what to call when the layer has closed, in whatever way. */
export function openLayer(close: () => void): () => void {
  const layer = { close };
  layers.push(layer);
  align();
  return () => {
    layers.splice(layers.indexOf(layer), 1);
    alignSoon();
  };
}

/** The next step in the history starts from the page itself. */
export const isClearOfLayers = (): boolean =>
  !isStarted || (stepTimer === undefined && leavings.length === 0 && readPlace().height === 0);

/** Opens another page: at once, or as soon as no layer's entry lies on top of this page's. */
export function leavePastLayers(leave: () => void): void {
  if (isClearOfLayers()) leave();
  else {
    leavings.push(leave);
    align();
  }
}

/** The same for a step in the history, of which the page hears only later. */
export function stepPastLayers(move: () => void): void {
  if (isClearOfLayers()) move();
  else leavePastLayers(() => step(move));
}
