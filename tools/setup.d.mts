export function fail(sentence: string): never;
export function requireNode(): void;
export function ensureInstalled(): void;
export function run(script: string, args?: string[]): void;
