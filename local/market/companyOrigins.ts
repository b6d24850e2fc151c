import { chance } from './chance';
import type { Security } from './securities';

/** Where and when the best-known companies began, and since when their shares are traded. */
const KNOWN = `
600519.SH 1999 2001 贵州省仁怀市, 000858.SZ 1998 1998 四川省宜宾市, 300750.SZ 2011 2018 福建省宁德市,
002594.SZ 1995 2011 深圳市坪山区, 601318.SH 1988 2007 深圳市福田区, 600036.SH 1987 2002 深圳市福田区,
601398.SH 1984 2006 北京市西城区, 601939.SH 1954 2007 北京市西城区, 000333.SZ 1968 2013 广东省佛山市,
000651.SZ 1989 1996 广东省珠海市, 600276.SH 1970 2000 江苏省连云港市, 601899.SH 1993 2008 福建省龙岩市,
688981.SH 2000 2020 上海市浦东新区, 002714.SZ 1992 2014 河南省南阳市, 601012.SH 2000 2012 陕西省西安市,
002475.SZ 2004 2010 广东省东莞市, 601857.SH 1999 2007 北京市东城区, 600028.SH 2000 2001 北京市朝阳区,
600887.SH 1993 1996 内蒙古呼和浩特市, 002415.SZ 2001 2010 浙江省杭州市, 0700.HK 1998 2004 深圳市南山区,
9988.HK 1999 2019 浙江省杭州市, 1810.HK 2010 2018 北京市海淀区, 3690.HK 2010 2018 北京市朝阳区,
NVDA.O 1993 1999 加利福尼亚州圣克拉拉, AAPL.O 1976 1980 加利福尼亚州库比蒂诺, MSFT.O 1975 1986 华盛顿州雷德蒙德,
TSLA.O 2003 2010 得克萨斯州奥斯汀, AMZN.O 1994 1997 华盛顿州西雅图, GOOGL.O 1998 2004 加利福尼亚州山景城
`;

const known = new Map(
  KNOWN.trim()
    .split(/,\s*/)
    .map((entry) => {
      const [code, founded, listed, city] = entry.split(' ');
      return [code, { founded: Number(founded), listed: Number(listed), city }] as const;
    }),
);

const CITIES: Partial<Record<Security['kind'], string[]>> = {
  cn: ['上海市浦东新区', '北京市西城区', '深圳市南山区', '杭州市滨江区', '广州市天河区'],
  hk: ['香港中环', '香港九龙', '香港湾仔'],
  us: ['纽约州纽约', '加利福尼亚州圣何塞', '得克萨斯州休斯敦', '马萨诸塞州波士顿'],
};

export function originOf({ code, kind }: Security): { founded: number; listed: number; city: string } {
  const origin = known.get(code);
  if (origin) return origin;
  const founded = 1985 + Math.floor(25 * chance(`${code} founded`));
  const cities = CITIES[kind] ?? CITIES.cn!;
  return { founded, listed: founded + 4, city: cities[Math.floor(chance(`${code} city`) * cities.length)] };
}
