/**
 * Lists the indicators of the economy pane as compact text and turns them into records of id,
 * Chinese name and English name when the module loads. The pane takes the China and US lists whole
 * and the items of one other country at a time. Its requests are built from the ids, and its cards
 * follow the order written here.
 */
interface EconomyIndicator {
  id: string;
  name: string;
  nameEn: string;
}

/** "M0000612 CPI=CPI": the name in both languages. */
const indicators = (text: string): EconomyIndicator[] =>
  text.split(/;\s*/).map((entry) => {
    // The first equals sign ends the Chinese name, so "M0001385 M2=M2" gives M2 twice. A mismatch
    // throws nothing but leaves the fields undefined, as would a semicolon at the end of a list,
    // which makes an empty last entry.
    const [, id, name, nameEn] = /^(\w+) ([^=]+)=(.+)$/.exec(entry) ?? [];
    return { id, name, nameEn };
  });

/**
 * The split at a semicolon also takes the line break and indent after it, so a list may run over
 * several lines.
 */
export const CHINA_ECONOMY_INDICATORS = indicators(
  `M0000612 CPI=CPI; M0001227 PPI=PPI; M0017126 制造业PMI=Manufacturing PMI; M0039354 GDP当季=Quarterly GDP;
  M0000541 GDP累计=Cumulative GDP; M0000545 工业增加值=Industrial Value Added;
  M0000273 固定资产投资=Fixed Asset Investment; M5650805 失业率=Unemployment Rate; M0001428 社零总额=Retail Sales;
  M0000607 出口=Exports; M0000609 进口=Imports; M0000610 贸易差额=Trade Balance; M0001385 M2=M2;
  M5525755 社融规模=Total Social Financing; M0009970 人民币贷余=Outstanding RMB Loans`,
);

export const US_ECONOMY_INDICATORS = indicators(
  `G0000027 美国CPI=US CPI; G0002323 美国制造PMI=US Manufacturing PMI; G0000006 美国GDP=US GDP;
  G0000070 新增非农就业=Nonfarm Payrolls; G0000067 美国失业率=US Unemployment Rate;
  G0002433 初申请失业金=Initial Jobless Claims; G1100004 美国PCE=US PCE; G0002325 消费者信心=Consumer Confidence;
  G1140820 经济展望=Economic Outlook; G0000015 美国贸易差额=US Trade Balance; G8434942 政府债务=Government Debt;
  G0001699 联邦基金利率=Federal Funds Rate`,
);

/**
 * The first entry is the pane's fallback for an unknown key, and "as const" keeps each key a
 * literal for EconomyCountry.
 */
export const GLOBAL_ECONOMY_COUNTRIES = [
  {
    key: 'japan',
    titleKey: 'stockHomeMarketEconomyJapan',
    items: indicators(
      `G1254021 日本CPI=Japan CPI; G1200007 日本PPI=Japan PPI; G0000928 日本GDP=Japan GDP;
      G1000115 OECD领先=OECD Leading Indicator; G0001054 消费者信心=Consumer Confidence;
      G0001029 日本失业率=Japan Unemployment Rate`,
    ),
  },
  {
    key: 'germany',
    titleKey: 'stockHomeMarketEconomyGermany',
    items: indicators(
      `G1500815 德国CPI=Germany CPI; G1500009 德国PPI=Germany PPI; G0007980 德国GDP=Germany GDP;
      G1000151 OECD领先=OECD Leading Indicator; G0008057 消费者信心=Consumer Confidence;
      G0008042 德国失业率=Germany Unemployment Rate`,
    ),
  },
  {
    key: 'france',
    titleKey: 'stockHomeMarketEconomyFrance',
    items: indicators(
      `G1400632 法国CPI=France CPI; G1400001 法国PPI=France PPI; G0008073 法国GDP=France GDP;
      G1000150 OECD领先=OECD Leading Indicator; G0008140 消费者信心=Consumer Confidence;
      G0008126 法国失业率=France Unemployment Rate`,
    ),
  },
] as const;

export type EconomyCountry = (typeof GLOBAL_ECONOMY_COUNTRIES)[number]['key'];
export type { EconomyIndicator };
