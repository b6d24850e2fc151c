const ENTITIES: Record<string, string> = { gt: '>', lt: '<', amp: '&', quot: '"', '#39': "'", nbsp: ' ' };

/** The few that the service writes. */
export const decodeEntities = (text: string): string =>
  text.replace(/&(gt|lt|amp|quot|#39|nbsp);/gi, (_all, name: string) => ENTITIES[name.toLowerCase()]);
