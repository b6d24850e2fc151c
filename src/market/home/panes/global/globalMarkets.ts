/*
 * Holds the fixed data of the global pane: where bubbles stand, which indices belong to which
 * region, and two lists derived from both. The codes are merged without duplicates for the quote
 * subscription, and the named list in the same order serves for opening an index. Both are
 * computed once at load, so their identity stays the same between renders.
 */
import { listed } from '../listed';

/** Where each bubble stands on the map, in a frame of 393 by 280. */
export const GLOBAL_MAP_BUBBLES = [
  { zoltCode: 'FTSE.GI', name: '英国', x: 6, y: 20 },
  { zoltCode: 'GDAXI.GI', name: '德国', x: 80, y: 25 },
  { zoltCode: 'FCHI.GI', name: '法国', x: 1, y: 95 },
  { zoltCode: '000001.SH', name: '上证', x: 147, y: 96 },
  { zoltCode: 'SENSEX.BO', name: '印度', x: 74, y: 106 },
  { zoltCode: 'N225.GI', name: '日本', x: 216, y: 65 },
  { zoltCode: 'HSI.HI', name: '恒生', x: 120, y: 165 },
  { zoltCode: 'DJI.GI', name: '道琼斯', x: 288, y: 100 },
  { zoltCode: 'SPX.GI', name: '标普', x: 297, y: 188 },
  { zoltCode: 'IXIC.GI', name: '纳斯达克', x: 313, y: 22 },
];

/**
 * The line breaks inside the template strings do no harm, because `listed` splits at a semicolon
 * plus whatever whitespace follows. `titleKey` is a translation key, while the names are fixed
 * text.
 */
export const GLOBAL_MARKET_SECTIONS = [
  {
    key: 'americas',
    titleKey: 'stockHomeMarketGlobalAmericas',
    items:
      listed(`DJI.GI 道琼斯; IXIC.GI 纳斯达克; SPX.GI 标普500; GSPTSE.GI 多伦多300; IBOVESPA.GI 巴西IBOVESPA;
      MXX.GI 墨西哥MXX`),
  },
  {
    key: 'europe',
    titleKey: 'stockHomeMarketGlobalEurope',
    items: listed(`FTSE.GI 英国富时100; FCHI.GI 法国CAC40; GDAXI.GI 德国DAX; FTSEMIB.FI 意大利富时MIB;
      IMOEX.MCX 俄罗斯MOEX; SX5E.DF 欧洲STOXX50`),
  },
  {
    key: 'asiaPacific',
    titleKey: 'stockHomeMarketGlobalAsiaPacific',
    items: listed(`N225.GI 日经225; KS11.KS 韩国综合; STI.GI 新加坡海峡; AS51.GI 澳洲标普200; SENSEX.BO 印度;
      915800.MI MSCI台湾; 000001.SH 上证指数; 399001.SZ 深证成指; HSI.HI 恒生指数`),
  },
  {
    key: 'globalIndices',
    titleKey: 'stockHomeMarketGlobalIndices',
    items: listed(`892400.MI MSCI全球; 990100.MI MSCI发达市场; 891800.MI MSCI新兴市场; 990500.MI MSCI欧洲;
      301700.MI MSCI亚洲; 990800.MI MSCI太平洋地区; 990300.MI MSCI欧澳远东; 899700.MI MSCI亚洲新兴;
      123163.MI MSCI欧非中东新兴`),
  },
];

/**
 * All sections in one flat list, used for the codes and for finding names.
 */
const all = GLOBAL_MARKET_SECTIONS.flatMap(({ items }) => items);

/** The bubbles first, as readers page through them. */
export const GLOBAL_MARKET_CODES = [
  ...new Set([...GLOBAL_MAP_BUBBLES.map(({ zoltCode }) => zoltCode), ...all.map(({ code }) => code)]),
];

/**
 * Names come from the sections, not from the bubbles, so SPX.GI is 标普500 here although its bubble
 * says 标普. A code that stands in no section would be named by the code itself.
 */
export const GLOBAL_MARKET_LIST = GLOBAL_MARKET_CODES.map((code) => ({
  code,
  name: all.find((item) => item.code === code)?.name ?? code,
}));
