export function readCatalogue(): Record<string, [string | null, string | null]>;
/** Sources of the modules `orvex-messages/…`, by name. */
export function catalogueModules(): Record<string, string>;
