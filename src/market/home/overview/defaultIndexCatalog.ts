/*
 * Provides the built-in catalogue of indices, grouped by category. The entries are kept as compact
 * texts and parsed once, when the module loads. The list of category keys governs the rest: the
 * key type is derived from it, and the labels, the texts and the catalogue each have to cover it.
 * The builder takes its items from a function, so another source can fill the same shape.
 */
import { listed } from '../panes/listed';

/**
 * The order is that of the tabs in the settings sheet, and the first key is the tab open at the
 * start. A key added here won't compile until it has a label and a text of options below.
 */
export const indexCategoryKeys = [
  'a',
  'industry',
  'hk',
  'us',
  'global',
  'commodity',
  'fund',
  'forex',
] as const;

export type IndexCategoryKey = (typeof indexCategoryKeys)[number];

/**
 * These are translation keys, to be passed through t before they are shown.
 */
export const indexCategoryLabelKeys: Record<IndexCategoryKey, string> = {
  a: 'assetsMarketIndexCategoryA',
  industry: 'assetsMarketIndexCategoryIndustry',
  hk: 'assetsMarketIndexCategoryHk',
  us: 'assetsMarketIndexCategoryUs',
  global: 'assetsMarketIndexCategoryGlobal',
  commodity: 'assetsMarketIndexCategoryCommodity',
  fund: 'assetsMarketIndexCategoryFund',
  forex: 'assetsMarketIndexCategoryForex',
};

export interface CoreIndexOption {
  zoltCode: string;
  zoltName: string;
}

/**
 * Repeats the key under which the catalogue files it; buildIndexCatalog sets both from the same
 * value.
 */
export interface IndexCategory {
  key: IndexCategoryKey;
  items: CoreIndexOption[];
}

export type IndexCatalog = Record<IndexCategoryKey, IndexCategory>;

/**
 * Each entry is a code, a space and a name, with semicolons in between: '000001.SH 上证指数' ends up
 * as zoltCode '000001.SH' and zoltName '上证指数'. Line breaks and indentation within a template are
 * part of the string, so the parser has to cope with them.
 */
const options: Record<IndexCategoryKey, string> = {
  a: `881001.QZ Zolt全A; 000001.SH 上证指数; 399001.SZ 深证成指; 399006.SZ 创业板指; 000300.SH 沪深300; 000688.SH 科创50;
    000016.SH 上证50; 000905.SH 中证500; 399005.SZ 中小板指; 000852.SH 中证1000`,
  industry: `801010.SI 农林牧渔; 801030.SI 基础化工; 801040.SI 钢铁; 801050.SI 有色金属; 801080.SI 电子; 801110.SI 家用电器;
    801120.SI 食品饮料; 801130.SI 纺织服饰; 801140.SI 轻工制造; 801150.SI 医药生物; 801160.SI 公用事业; 801170.SI 交通运输;
    801180.SI 房地产; 801200.SI 商贸零售; 801210.SI 社会服务; 801230.SI 综合; 801710.SI 建筑材料; 801720.SI 建筑装饰;
    801730.SI 电力设备; 801740.SI 国防军工; 801750.SI 计算机; 801760.SI 传媒; 801770.SI 通信; 801780.SI 银行;
    801790.SI 非银金融; 801880.SI 汽车; 801890.SI 机械设备; 801950.SI 煤炭; 801960.SI 石油石化; 801970.SI 环保;
    801980.SI 美容护理`,
  hk: `HSI.HI 恒生指数; HSCEI.HI 国企指数; HSTECH.HI 恒生科技; 0700.HK 腾讯控股; 9988.HK 阿里巴巴; 3690.HK 美团`,
  us: `DJI.GI 道琼斯; SPX.GI 标普500; IXIC.GI 纳斯达克; NDX.GI 纳指100; AAPL.O 苹果; MSFT.O 微软; NVDA.O 英伟达;
    TSLA.O 特斯拉`,
  global: `N225.GI 日经225; FTSE.GI 富时100; GDAXI.GI 德国DAX; FCHI.GI 法国CAC40; KS11.GI 韩国KOSPI; STI.GI 新加坡海峡;
    AS51.GI 澳洲标普200; SENSEX.GI 印度SENSEX`,
  commodity: `AU9999.SGE 黄金T+D; AG9999.SGE 白银T+D; CU00.SHF 沪铜近月; RB00.SHF 螺纹钢近月; SC00.INE 原油近月;
    I00.DCE 铁矿石近月; M00.DCE 豆粕近月; CF00.CZC 棉花近月`,
  fund: `885000.QZ Zolt普通股票型基金指数; 885001.QZ Zolt偏股混合型基金指数; 885002.QZ Zolt平衡混合型基金指数;
    885003.QZ Zolt偏债混合型基金指数; 885005.QZ Zolt债券型基金总指数; 885006.QZ Zolt混合债券型一级指数;
    885007.QZ Zolt混合债券型二级指数; 885008.QZ Zolt中长期纯债型指数; 885009.QZ Zolt货币市场基金指数`,
  forex: `USDCNY.IB 美元兑人民币; EURUSD.FX 欧元兑美元; USDJPY.FX 美元兑日元; GBPUSD.FX 英镑兑美元; AUDUSD.FX 澳元兑美元;
    USDHKD.FX 美元兑港币; USDX.FX 美元指数`,
};

/**
 * Calls itemsOf once for each key, in the order of the keys. Object.fromEntries loses the key
 * type, hence the cast, which holds because the map runs over all keys. A source with nothing for
 * a key should return an empty array, so that the category still exists.
 */
export function buildIndexCatalog(itemsOf: (key: IndexCategoryKey) => CoreIndexOption[]): IndexCatalog {
  const categories = indexCategoryKeys.map((key) => [key, { key, items: itemsOf(key) }]);
  return Object.fromEntries(categories) as IndexCatalog;
}

/** The indices to choose from, as long as the market-data service hasn't told its own. */
export const defaultIndexCatalog = buildIndexCatalog((key) =>
  listed(options[key]).map(({ code, name }) => ({ zoltCode: code, zoltName: name })),
);
