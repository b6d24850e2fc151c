export function readCatalogue(): Record<string, [string | null, string | null]>;
/** Source of the module `orvex-messages`. */
export function catalogueModule(): string;
