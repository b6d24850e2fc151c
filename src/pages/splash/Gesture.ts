export interface Point {
  x: number;
  y: number;
}

/** Fingers tremble: shorter ways don't count. */
const STEP = 8;

/** A finger on the page, or a turn of the wheel. */
export class Gesture {
  moved = false;
  horizontal = false;
  /** Where the page should go: 1 onwards, -1 back, 0 while nobody knows. */
  expected: -1 | 0 | 1 = 0;
  /** The finger has moved since the last scroll that counted. */
  hasMotion = false;
  /** From where the container's way is measured. */
  base = { top: 0, left: 0 };
  private lastY: number;

  /** Without a container it began on a control. */
  constructor(
    private readonly start: Point,
    readonly container?: Element,
  ) {
    this.lastY = start.y;
    this.measureFromHere();
  }

  measureFromHere(): void {
    if (this.container) this.base = { top: this.container.scrollTop, left: this.container.scrollLeft };
  }

  move({ x, y }: Point): void {
    const [dx, dy] = [Math.abs(x - this.start.x), Math.abs(y - this.start.y)];
    const step = y - this.lastY;
    this.lastY = y;
    this.moved ||= dx > STEP || dy > STEP;
    if (dx > dy && dx > STEP) {
      this.horizontal = true;
      this.hasMotion = false;
    } else if (Math.abs(step) > STEP) this.push(step < 0 ? 1 : -1);
  }

  push(direction: -1 | 1): void {
    this.expected = direction;
    this.hasMotion = true;
  }
}
