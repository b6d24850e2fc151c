/**
 * Lists the currency pairs of the forex pane, written as compact text and split into records once,
 * on loading.
 */
interface ForexPair {
  code: string;
  name: string;
  nameEn: string;
}

/**
 * The Chinese name must hold no space, as words after it become the English one: "US Dollar Index"
 * is joined again. A closing semicolon would add an empty pair.
 */
const pairs = (text: string): ForexPair[] =>
  text.split(/;\s*/).map((entry) => {
    const [code, name, ...english] = entry.split(' ');
    return { code, name, nameEn: english.join(' ') };
  });

export const CNY_FOREX_PAIRS = pairs(
  `USDCNY.EX 美元 USD; EURCNY.EX 欧元 EUR; GBPCNY.EX 英镑 GBP; HKDCNY.EX 港元 HKD; CNYMOP.EX 澳门元 MOP;
  CADCNY.EX 加拿大元 CAD; JPYCNY.EX 100日元 100 JPY; CNYKRW.EX 100韩元 100 KRW; AUDCNY.EX 澳大利亚元 AUD;
  SGDCNY.EX 新加坡元 SGD; CNYMYR.EX 马来西亚林吉特 MYR; CNYTHB.EX 泰铢 THB`,
);

export const INTERNATIONAL_FOREX_PAIRS = pairs(
  `USDX.FX 美元指数 US Dollar Index; EURUSD.FX 欧元兑美元 EUR/USD; USDJPY.FX 美元兑日元 USD/JPY;
  GBPUSD.FX 英镑兑美元 GBP/USD; USDCAD.FX 美元兑加元 USD/CAD; AUDUSD.FX 澳元兑美元 AUD/USD;
  NZDUSD.FX 新西兰元兑美元 NZD/USD; USDCHF.FX 美元兑瑞郎 USD/CHF; USDHKD.FX 美元兑港元 USD/HKD`,
);
