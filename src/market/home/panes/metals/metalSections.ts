/*
 * Sorts gold and silver instruments into two sections, each with a title key, units by code and
 * the items that listed makes of one text. The flat list and the codes are derived from the
 * sections, so a new instrument is added to a section's text, never to them.
 */
import { listed } from '../listed';

/**
 * Units may be missing for a code: 518880.SH stands among the gold items without one, so whoever
 * looks a unit up must cope with undefined.
 */
const section = (key: string, titleKey: string, units: Partial<Record<string, string>>, text: string) => ({
  key,
  titleKey,
  units,
  items: listed(text),
});

export const METAL_SECTIONS = [
  section(
    'gold',
    'stockHomeMarketGoldSectionGold',
    {
      'SPTAUUSDOZ.IDC': '美元/盎司',
      'XAUCNY.IDC': '人民币/克',
      'GC.CMX': '美元/盎司',
      'AU.SHF': '人民币/克',
      'AU(T+D).SGE': '人民币/克',
      'MAU(T+D).SGE': '人民币/克',
      'AU9999.SGE': '人民币/克',
      'AU9995.SGE': '人民币/克',
    },
    `SPTAUUSDOZ.IDC 伦敦金; XAUCNY.IDC 伦敦金(换算); GC.CMX COMEX黄金; 518880.SH 黄金ETF; AU.SHF SHFE黄金;
    AU(T+D).SGE SGE黄金T+D; MAU(T+D).SGE SGEMini黄金; AU9999.SGE SGE黄金9999; AU9995.SGE SGE黄金9995`,
  ),
  section(
    'silver',
    'stockHomeMarketGoldSectionSilver',
    {
      'SPTAGUSDOZ.IDC': '美元/盎司',
      'XAGCNY.IDC': '人民币/千克',
      'SI.CMX': '美元/盎司',
      'AG.SHF': '人民币/千克',
      'AG(T+D).SGE': '人民币/千克',
      'SHAG.SGE': '人民币/千克',
    },
    `SPTAGUSDOZ.IDC 伦敦银; XAGCNY.IDC 伦敦银(换算); SI.CMX COMEX白银; AG.SHF SHFE白银;
    AG(T+D).SGE SGE白银T+D; SHAG.SGE 上海银`,
  ),
];

export const METAL_LIST = METAL_SECTIONS.flatMap(({ items }) => items);
export const METAL_CODES = METAL_LIST.map(({ code }) => code);
