/*
 * Lists the funds of the pane by section, and flat for the live quotes and the ranking.
 */
import { listed } from '../listed';

/**
 * The key "broad" makes the pane shorten names. A fund belongs in one section; in two, it would be
 * in the flat list twice.
 */
export const ETF_SECTIONS = [
  {
    key: 'broad',
    titleKey: 'stockHomeMarketEtfBroad',
    items: listed(`510300.SH 沪深300ETF; 510050.SH 上证50ETF; 510500.SH 中证500ETF; 512100.SH 中证1000ETF;
      563360.SH 中证A500ETF; 588000.SH 科创50ETF; 159915.SZ 创业板ETF; 159920.SZ 恒生ETF; 513100.SH 纳指ETF`),
  },
  {
    key: 'industry',
    titleKey: 'stockHomeMarketEtfIndustry',
    items:
      listed(`159707.SZ 地产ETF华宝; 512200.SH 房地产ETF南方; 159992.SZ 创业板医药ETF国泰; 510660.SH 医药ETF华夏;
      515170.SH 食品饮料ETF; 512010.SH 医药ETF广发; 512880.SH 证券ETF国泰; 512800.SH 银行ETF华宝;
      515220.SH 煤炭ETF国泰`),
  },
  {
    key: 'theme',
    titleKey: 'stockHomeMarketEtfTheme',
    items:
      listed(`588130.SH 科创创新药ETF国泰; 562860.SH 疫苗ETF嘉实; 159768.SZ 房地产ETF银华; 516160.SH 新能源ETF南方;
      516510.SH 云计算ETF易方达; 159995.SZ 芯片ETF华夏`),
  },
  {
    key: 't0',
    titleKey: 'stockHomeMarketEtfT0',
    items:
      listed(`159502.SZ 标普生物科技ETF嘉实; 513290.SH 纳指生物科技ETF汇添富; 513120.SH 港股创新药ETF广发;
      159567.SZ 港股创新药ETF景顺; 520500.SH 恒生创新药ETF华泰柏瑞; 159570.SZ 港股通创新药医疗ETF富国;
      511360.SH 短融ETF海富通; 511220.SH 公司债ETF南方; 511880.SH 银华日利ETF`),
  },
] as const;

/**
 * Its order is that of the "hot" tab, which takes the first ten: the nine broad funds and the
 * first of industry.
 */
export const ETF_LIST = ETF_SECTIONS.flatMap(({ items }) => items);
