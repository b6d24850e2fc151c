import type { RsbuildPlugin, Rspack } from '@rsbuild/core';

/** Asks the script engine to compile the whole file while it arrives, beside the page's own thread. */
const COMPILE_AHEAD = '//# allFunctionsCalledOnLoad\n';

/**
 * Asks for the texts of the language that the reader probably uses: by the time the scripts know it for sure, all else
 * is there. A wrong guess costs their weight. Runs as it stands, so it keeps to what old web views know.
 */
const askForTexts = (files: { zh: string; en: string }) => `(function (files) {
  var language = /[?&]lang?=([^&#]+)/.exec(location.href);
  try { language = language ? language[1] : localStorage.getItem('appLanguage'); } catch (error) {}
  var link = document.createElement('link');
  link.rel = 'preload';
  link.as = 'script';
  link.href = /^en/i.test(language) ? files.en : files.zh;
  document.head.appendChild(link);
})(${JSON.stringify(files)})`;

/**
 * Brings the first screen up in one go: the page asks for the files of these lazily loaded chunks at once, side by
 * side with the entry's, since one after the other each would cost the phone another trip.
 */
export function firstScreen(chunkNames: string[]): RsbuildPlugin {
  const filesOf = ({ namedChunkGroups, entrypoints }: Rspack.Compilation) => {
    const initial = entrypoints.get('index')?.getFiles() ?? [];
    const lazy = chunkNames.flatMap((name) => {
      const group = namedChunkGroups.get(name);
      if (!group) throw new Error(`No chunk is named ${name}.`);
      return group.getFiles().filter((file) => !initial.includes(file));
    });
    return { initial, lazy: [...new Set(lazy)] };
  };

  return {
    name: 'orvex:first-screen',
    setup(api) {
      api.processAssets({ stage: 'optimize-inline' }, ({ compilation, sources }) => {
        const { initial, lazy } = filesOf(compilation);
        for (const file of [...initial, ...lazy].filter((name) => name.endsWith('.js'))) {
          compilation.updateAsset(file, (code) => new sources.ConcatSource(COMPILE_AHEAD, code));
        }
      });
      api.modifyHTMLTags(({ headTags, bodyTags }, { compilation, assetPrefix }) => {
        const links = filesOf(compilation).lazy.map((file) => ({
          tag: 'link',
          attrs: {
            rel: 'preload',
            href: `${assetPrefix}${file}`,
            as: file.endsWith('.css') ? 'style' : 'script',
          },
        }));
        const textsOf = (chunk: string) =>
          `${assetPrefix}${compilation.namedChunkGroups.get(chunk)?.getFiles()[0]}`;
        const texts = askForTexts({ zh: textsOf('texts-zh'), en: textsOf('texts-en') });
        return { headTags: [...headTags, ...links, { tag: 'script', children: texts }], bodyTags };
      });
    },
  };
}
