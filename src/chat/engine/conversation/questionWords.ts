import { parseAssetReferences } from './assetReferences';

const STOCK_BLOCK = /<current-stock>[^]*?<\/current-stock>\s*/g;

/** A question as its user wrote it, without the data that travels in front of it. */
export const questionWords = (question: string): string =>
  parseAssetReferences(question.replace(STOCK_BLOCK, '')).text;
