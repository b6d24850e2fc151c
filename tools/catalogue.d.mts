export function readCatalogue(): Record<string, [string | null, string | null]>;
