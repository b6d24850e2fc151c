/** Block sizes are powers of two from 16 bytes on; this is the exponent of the smallest. */
const SMALLEST = 4;
const PAGE = 65_536;
const HEAD = 8;

/**
 * Hands out blocks of a module's memory. Released blocks wait in one list per size, so that taking and releasing
 * cost the same however many there are: results of the same size come twice a second for hours.
 */
export class ModuleMemory {
  bytes: Uint8Array;
  view: DataView;
  private top = HEAD;
  private readonly released: number[][] = [];

  constructor(private readonly memory: WebAssembly.Memory) {
    this.bytes = new Uint8Array(memory.buffer);
    this.view = new DataView(memory.buffer);
  }

  /** 0 when the memory can't grow any further. */
  take(length: number): number {
    const size = Math.max(SMALLEST, 32 - Math.clz32(length + HEAD - 1));
    const used = this.released[size]?.pop();
    if (used !== undefined) return used;
    const pointer = this.top + HEAD;
    const end = this.top + 2 ** size;
    if (end > this.bytes.length && !this.grow(end - this.bytes.length)) return 0;
    this.view.setUint32(this.top, size, true);
    this.top = end;
    return pointer;
  }

  release(pointer: number): void {
    if (pointer === 0) return;
    const size = this.view.getUint32(pointer - HEAD, true);
    (this.released[size] ??= []).push(pointer);
  }

  private grow(missing: number): boolean {
    try {
      this.memory.grow(Math.ceil(missing / PAGE));
    } catch {
      return false;
    }
    this.bytes = new Uint8Array(this.memory.buffer);
    this.view = new DataView(this.memory.buffer);
    return true;
  }
}
