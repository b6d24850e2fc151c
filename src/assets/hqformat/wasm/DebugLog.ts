const MOST_LINES = 200;

/** What the module notes about its calls until the worker fetches it. */
export class DebugLog {
  enabled = false;
  dropped = 0;
  private lines: string[] = [];

  note(line: () => string): void {
    if (!this.enabled) return;
    if (this.lines.length < MOST_LINES) this.lines.push(line());
    else this.dropped += 1;
  }

  drain(): string {
    const text = this.lines.join('\n');
    this.lines = [];
    return text;
  }
}
