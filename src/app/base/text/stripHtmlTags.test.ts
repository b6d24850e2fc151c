import { expect, it } from 'vitest';
import { stripHtmlTags } from './stripHtmlTags';

it.each([
  ['毛利率<30%，但净利率>10%', '毛利率<30%，但净利率>10%'],
  ['ROE<WACC，且 PE>20', 'ROE<WACC，且 PE>20'],
  ['ROE<WACC 且 PE>20', 'ROE<WACC 且 PE>20'],
  ['<em class="hit">宁德</em>时代<br/><!-- x -->', '宁德时代'],
  ['<v 周 敏><c.yellow>毛利率<00:01:02.500>提升</c></v>', '毛利率提升'],
])('takes the tags alone out of %s', (text, plain) => expect(stripHtmlTags(text)).toBe(plain));
