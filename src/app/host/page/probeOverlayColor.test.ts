// @vitest-environment jsdom
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { notifyOverlayChange, startNativeOverlayProbe } from './overlayProbe';
import { probeOverlayColor } from './probeOverlayColor';

const WIDTH = 390;
const HEIGHT = 844;

/** Nothing is laid out here: every box fills the screen but those marked "small". */
beforeEach(() => {
  vi.stubGlobal('innerWidth', WIDTH);
  vi.stubGlobal('innerHeight', HEIGHT);
  vi.spyOn(Element.prototype, 'getBoundingClientRect').mockImplementation(function (this: Element) {
    const size = this.hasAttribute('data-small') ? 0.5 : 1;
    const [width, height] = [WIDTH * size, HEIGHT * size];
    return { left: 0, top: 0, right: width, bottom: height, width, height } as DOMRect;
  });
  document.elementFromPoint = () => document.querySelector('[data-bottom]');
});
afterEach(() => {
  document.body.innerHTML = '';
  delete window.zlobject;
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

const black = (alpha: number) => `background-color: rgba(0, 0, 0, ${alpha})`;

it.each([
  [
    'one inside a pale parent',
    `<p style="opacity: .5"><i class="x-mask" style="${black(0.5)}"></i></p>`,
    0.25,
  ],
  [
    'two above each other',
    `<p style="opacity: .5"><i class="mask" style="${black(0.5)}"></i><i class="backdrop" style="${black(0.5)}"></i></p>`,
    0.4375,
  ],
  ['an opaque one', `<i class="mask" style="${black(1)}"></i>`, undefined],
  ['a small one', `<i data-small class="mask" style="${black(0.5)}"></i>`, undefined],
  ['a small global one', `<i data-small data-native-overlay="global" style="${black(0.5)}"></i>`, 0.5],
  ['a hidden one', `<p hidden><i class="mask" style="${black(0.5)}"></i></p>`, undefined],
])('alpha of %s', (_name, html, alpha) => {
  document.body.innerHTML = html;
  expect(probeOverlayColor()?.color[3]).toBe(alpha);
});

it('mixes by stacking order and tells what stands on the bottom edge', () => {
  document.body.innerHTML = `
    <i id="top" class="mask" style="z-index: 9; background-color: rgba(255, 0, 0, 0.5)"></i>
    <div data-covers-tab-bar><i class="adm-mask" style="background-color: rgba(0, 0, 255, 0.5)"></i></div>
    <div role="dialog" style="background-color: rgb(255, 255, 255)"><b data-bottom></b></div>`;
  expect(probeOverlayColor()).toEqual({
    color: [(255 * 0.5) / 0.75, 0, (255 * 0.25) / 0.75, 0.75],
    bottomSurface: [255, 255, 255, 1],
    target: document.getElementById('top'),
    coverTabBar: true,
  });
});

it('reports to a host that takes it, once a frame and only what changed', () => {
  const frames: FrameRequestCallback[] = [];
  vi.stubGlobal('requestAnimationFrame', (frame: FrameRequestCallback) => frames.push(frame));
  const setOrvexOverlay = vi.fn();
  window.zlobject = { setOrvexOverlay };
  document.body.innerHTML = `<i class="mask" style="${black(0.5)}"></i>`;
  startNativeOverlayProbe();
  notifyOverlayChange();
  notifyOverlayChange();
  expect(frames).toHaveLength(1);
  frames.pop()?.(0);
  notifyOverlayChange();
  frames.pop()?.(0);
  expect(setOrvexOverlay.mock.calls).toEqual([
    ['{"color":[0,0,0,0.5],"bottomSurface":null,"coverTabBar":false,"overlays":{}}'],
  ]);
});
