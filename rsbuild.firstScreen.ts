import type { RsbuildPlugin, Rspack } from '@rsbuild/core';
import { fillStart, messagesUsedBy } from './tools/catalogue.mjs';

/** Asks the script engine to compile the whole file while it arrives, beside the page's own thread. */
const COMPILE_AHEAD = '//# allFunctionsCalledOnLoad\n';

/** These bring texts, and so can't wait for them. */
const TEXT_CHUNKS = ['texts-zh', 'texts-en'];

/** The application's own source files in a chunk. */
function* sourcesOf(chunk: Rspack.Chunk, { chunkGraph }: Rspack.Compilation): Generator<string> {
  for (const module of chunkGraph.getChunkModules(chunk)) {
    const parts = 'modules' in module && Array.isArray(module.modules) ? module.modules : [module];
    for (const part of parts) {
      const file: string = part.nameForCondition?.() ?? '';
      if (/[\\/]src[\\/].*\.tsx?$/.test(file)) yield file;
    }
  }
}

/**
 * Brings the first screen up in one go: the page asks for the files of these lazily loaded chunks at once, side by
 * side with the entry's, since one after the other each would cost the phone another trip. The entry brings the texts
 * that their code can ask for; all others come with what loads later (`i18n/startLanguage.ts`).
 */
export function firstScreen(chunkNames: string[]): RsbuildPlugin {
  const groupOf = (name: string, { namedChunkGroups }: Rspack.Compilation) => {
    const group = namedChunkGroups.get(name);
    if (!group) throw new Error(`No chunk is named ${name}.`);
    return group;
  };
  const filesOf = (compilation: Rspack.Compilation) => {
    const initial = compilation.entrypoints.get('index')?.getFiles() ?? [];
    const lazy = chunkNames
      .flatMap((name) => groupOf(name, compilation).getFiles())
      .filter((file) => !initial.includes(file));
    return { initial, lazy: [...new Set(lazy)] };
  };
  const startOf = (compilation: Rspack.Compilation) => {
    const chunksOf = (names: string[]) => names.flatMap((name) => groupOf(name, compilation).chunks);
    const shown = new Set(chunksOf(['index', ...chunkNames]));
    const files = [...shown].flatMap((chunk) => [...sourcesOf(chunk, compilation)]);
    return {
      chunks: [...new Set([...shown, ...chunksOf(TEXT_CHUNKS)])].map(({ id }) => id ?? null),
      messages: messagesUsedBy(files),
    };
  };

  return {
    name: 'orvex:first-screen',
    setup(api) {
      api.processAssets({ stage: 'optimize-inline' }, ({ compilation, sources }) => {
        const { initial, lazy } = filesOf(compilation);
        const start = startOf(compilation);
        let isFilled = false;
        for (const file of [...initial, ...lazy].filter((name) => name.endsWith('.js'))) {
          const code = compilation.assets[file].source().toString();
          const filled = fillStart(code, start);
          isFilled ||= filled !== null;
          compilation.updateAsset(file, new sources.RawSource(COMPILE_AHEAD + (filled ?? code)));
        }
        if (!isFilled) throw new Error('No file has room for the texts of the first screen.');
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
        return { headTags: [...headTags, ...links], bodyTags };
      });
    },
  };
}
