/*
 * Lists the model tiers to choose from, with names as separate fields and both descriptions packed
 * into one JSON string that the client has to parse.
 */
import { signedIn, type Service } from '../../service';

/**
 * Columns: code, Chinese name, English name, Chinese description, English description.
 */
const tiers = [
  ['light', '轻量', 'Light', '回答更快，适合简单问题', 'Faster answers for simple questions'],
  ['standard', '标准', 'Standard', '速度与深度兼顾', 'Balances speed and depth'],
  ['deep', '深度', 'Deep', '思考更久，适合复杂分析', 'Thinks longer, for complex analysis'],
];

export const service: Service = {
  routes: {
    'GET /api/v0/sk/agent/model-tiers': signedIn(() => ({
      code: 0,
      success: true,
      data: tiers.map(([tierCode, displayNameCn, displayNameEn, chinese, english]) => ({
        tierCode,
        displayNameCn,
        displayNameEn,
        description: JSON.stringify({ 'zh-CN': chinese, 'en-US': english }),
      })),
    })),
  },
};
