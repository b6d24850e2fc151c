import { escapeXml, formats, head, officeArchive, relation, relations, relationships } from './officeArchive';

const drawing = `${formats}/drawingml/2006/main`;
const names = `xmlns:a="${drawing}" xmlns:r="${relations}" xmlns:p="${formats}/presentationml/2006/main"`;
const group = '<p:nvGrpSpPr><p:cNvPr id="1" name=""/><p:cNvGrpSpPr/><p:nvPr/></p:nvGrpSpPr><p:grpSpPr/>';

const slide = (title: string) =>
  `${head}<p:sld ${names}><p:cSld><p:spTree>${group}<p:sp><p:nvSpPr><p:cNvPr id="2" name="Title"/><p:cNvSpPr/><p:nvPr/></p:nvSpPr><p:spPr><a:xfrm><a:off x="685800" y="2286000"/><a:ext cx="7772400" cy="1143000"/></a:xfrm><a:prstGeom prst="rect"><a:avLst/></a:prstGeom></p:spPr><p:txBody><a:bodyPr/><a:p><a:r><a:rPr lang="zh-CN" sz="4000"/><a:t>${escapeXml(title)}</a:t></a:r></a:p></p:txBody></p:sp></p:spTree></p:cSld></p:sld>`;

const colours = 'dk1 lt1 dk2 lt2 accent1 accent2 accent3 accent4 accent5 accent6 hlink folHlink'
  .split(' ')
  .map((name, index) => `<a:${name}><a:srgbClr val="${index % 2 ? 'FFFFFF' : '1D2129'}"/></a:${name}>`)
  .join('');
const font = '<a:latin typeface="Arial"/><a:ea typeface=""/><a:cs typeface=""/>';
const three = (element: string) => element.repeat(3);
const fill = '<a:solidFill><a:schemeClr val="phClr"/></a:solidFill>';
const theme = `${head}<a:theme xmlns:a="${drawing}" name="Plain"><a:themeElements><a:clrScheme name="Plain">${colours}</a:clrScheme><a:fontScheme name="Plain"><a:majorFont>${font}</a:majorFont><a:minorFont>${font}</a:minorFont></a:fontScheme><a:fmtScheme name="Plain"><a:fillStyleLst>${three(fill)}</a:fillStyleLst><a:lnStyleLst>${three(`<a:ln>${fill}</a:ln>`)}</a:lnStyleLst><a:effectStyleLst>${three('<a:effectStyle><a:effectLst/></a:effectStyle>')}</a:effectStyleLst><a:bgFillStyleLst>${three(fill)}</a:bgFillStyleLst></a:fmtScheme></a:themeElements></a:theme>`;
const map =
  '<p:clrMap bg1="lt1" tx1="dk1" bg2="lt2" tx2="dk2" accent1="accent1" accent2="accent2" accent3="accent3" accent4="accent4" accent5="accent5" accent6="accent6" hlink="hlink" folHlink="folHlink"/>';

/** One slide for each title. */
export function presentation(titles: readonly string[]): Buffer {
  const slides = titles.map((_, index) => `slides/slide${index + 1}.xml`);
  return officeArchive({
    main: 'ppt/presentation.xml',
    types: {
      'ppt/presentation.xml': 'presentationml.presentation.main',
      'ppt/slideMasters/master.xml': 'presentationml.slideMaster',
      'ppt/slideLayouts/layout.xml': 'presentationml.slideLayout',
      'ppt/theme/theme.xml': 'theme',
      ...Object.fromEntries(slides.map((path) => [`ppt/${path}`, 'presentationml.slide'])),
    },
    parts: {
      'ppt/presentation.xml': `${head}<p:presentation ${names}><p:sldMasterIdLst><p:sldMasterId id="2147483648" r:id="master"/></p:sldMasterIdLst><p:sldIdLst>${slides.map((_, index) => `<p:sldId id="${256 + index}" r:id="slide${index + 1}"/>`).join('')}</p:sldIdLst><p:sldSz cx="9144000" cy="6858000"/><p:notesSz cx="6858000" cy="9144000"/></p:presentation>`,
      'ppt/_rels/presentation.xml.rels': relationships(
        relation('master', 'slideMaster', 'slideMasters/master.xml'),
        relation('theme', 'theme', 'theme/theme.xml'),
        ...slides.map((path, index) => relation(`slide${index + 1}`, 'slide', path)),
      ),
      'ppt/slideMasters/master.xml': `${head}<p:sldMaster ${names}><p:cSld><p:spTree>${group}</p:spTree></p:cSld>${map}<p:sldLayoutIdLst><p:sldLayoutId id="2147483649" r:id="layout"/></p:sldLayoutIdLst></p:sldMaster>`,
      'ppt/slideMasters/_rels/master.xml.rels': relationships(
        relation('layout', 'slideLayout', '../slideLayouts/layout.xml'),
        relation('theme', 'theme', '../theme/theme.xml'),
      ),
      'ppt/slideLayouts/layout.xml': `${head}<p:sldLayout ${names}><p:cSld><p:spTree>${group}</p:spTree></p:cSld></p:sldLayout>`,
      'ppt/slideLayouts/_rels/layout.xml.rels': relationships(
        relation('master', 'slideMaster', '../slideMasters/master.xml'),
      ),
      'ppt/theme/theme.xml': theme,
      ...Object.fromEntries(slides.map((path, index) => [`ppt/${path}`, slide(titles[index])])),
      ...Object.fromEntries(
        slides.map((path) => [
          `ppt/${path.replace('slides/', 'slides/_rels/')}.rels`,
          relationships(relation('layout', 'slideLayout', '../slideLayouts/layout.xml')),
        ]),
      ),
    },
  });
}
