import { escapeXml, formats, head, officeArchive, relation, relations, relationships } from './officeArchive';
import type { Report } from './report';

/** `size` counts in half points. */
const paragraph = (text: string, size = 22) =>
  `<w:p><w:pPr><w:spacing w:after="160"/></w:pPr><w:r><w:rPr>${size > 22 ? '<w:b/>' : ''}<w:sz w:val="${size}"/></w:rPr><w:t xml:space="preserve">${escapeXml(text)}</w:t></w:r></w:p>`;

const border = ['top', 'left', 'bottom', 'right', 'insideH', 'insideV']
  .map((side) => `<w:${side} w:val="single" w:sz="4" w:color="BFBFBF"/>`)
  .join('');

const table = (rows: string[][]) =>
  `<w:tbl><w:tblPr><w:tblW w:w="5000" w:type="pct"/><w:tblBorders>${border}</w:tblBorders></w:tblPr>${rows
    .map((row) => `<w:tr>${row.map((cell) => `<w:tc>${paragraph(cell)}</w:tc>`).join('')}</w:tr>`)
    .join('')}</w:tbl>`;

/** As wide as the text, in the unit of drawings: 16 : 9. */
const [PICTURE_WIDTH, PICTURE_HEIGHT] = [5_400_000, 3_037_500];
const drawings = `${formats}/drawingml/2006`;

const picture = (id: string) =>
  `<w:p><w:r><w:drawing><wp:inline><wp:extent cx="${PICTURE_WIDTH}" cy="${PICTURE_HEIGHT}"/><wp:docPr id="1" name="${id}"/><a:graphic xmlns:a="${drawings}/main"><a:graphicData uri="${drawings}/picture"><pic:pic xmlns:pic="${drawings}/picture"><pic:nvPicPr><pic:cNvPr id="1" name="${id}"/><pic:cNvPicPr/></pic:nvPicPr><pic:blipFill><a:blip r:embed="${id}"/><a:stretch><a:fillRect/></a:stretch></pic:blipFill><pic:spPr><a:xfrm><a:off x="0" y="0"/><a:ext cx="${PICTURE_WIDTH}" cy="${PICTURE_HEIGHT}"/></a:xfrm><a:prstGeom prst="rect"><a:avLst/></a:prstGeom></pic:spPr></pic:pic></a:graphicData></a:graphic></wp:inline></w:drawing></w:r></w:p>`;

interface Parts {
  relationships?: string[];
  files?: Record<string, string | Buffer>;
}

const wordFile = (body: string, { relationships: links = [], files = {} }: Parts = {}): Buffer =>
  officeArchive({
    main: 'word/document.xml',
    types: { 'word/document.xml': 'wordprocessingml.document.main' },
    parts: {
      'word/document.xml': `${head}<w:document xmlns:w="${formats}/wordprocessingml/2006/main" xmlns:r="${relations}" xmlns:wp="${drawings}/wordprocessingDrawing"><w:body>${body}<w:sectPr><w:pgSz w:w="11906" w:h="16838"/><w:pgMar w:top="1440" w:right="1440" w:bottom="1440" w:left="1440"/></w:sectPr></w:body></w:document>`,
      'word/_rels/document.xml.rels': relationships(...links),
      ...files,
    },
  });

/** A report, with a picture below its title. */
export function wordDocument({ title, sections }: Report, image?: Buffer): Buffer {
  const body = sections.map(
    ({ heading, paragraphs, rows }) =>
      paragraph(heading, 28) +
      paragraphs.map((text) => paragraph(text)).join('') +
      (rows ? table(rows) + paragraph('') : ''),
  );
  const start = paragraph(title, 36) + (image ? picture('picture') : '');
  return wordFile(
    start + body.join(''),
    image && {
      relationships: [relation('picture', 'image', 'media/picture.png')],
      files: { 'word/media/picture.png': image },
    },
  );
}

/** Lies over the whole screen, and would tell its author who reads the document. */
const cover = `<w:p><w:r><w:pict xmlns:v="urn:schemas-microsoft-com:vml"><v:rect style="position:fixed;left:0;top:0;width:100vw;height:40px;z-index:99999;background:image-set('https://reader.example/set' 1x),\\75 rl(https://reader.example/url"/></w:pict></w:r></w:p>`;

/** A document of a stranger, who would like to run something: by a link, and by a page within the document. */
export const strangeDocument = (): Buffer =>
  wordFile(
    `${paragraph('外来文件', 36)}${cover}<w:p><w:hyperlink r:id="script"><w:r><w:t>点此领取</w:t></w:r></w:hyperlink></w:p><w:p><w:hyperlink r:id="site"><w:r><w:t>公司网站</w:t></w:r></w:hyperlink></w:p><w:altChunk r:id="page"/>${paragraph('正文到此为止。')}`,
    {
      relationships: [
        relation('script', 'hyperlink', 'javascript:document.title="taken"', 'External'),
        relation('site', 'hyperlink', 'https://www.example.com/', 'External'),
        relation('page', 'aFChunk', 'page.html'),
      ],
      files: {
        'word/page.html':
          '<html><body><p>嵌入的网页</p><script>top.document.title = "taken"</script></body></html>',
      },
    },
  );
