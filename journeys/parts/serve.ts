import { fileURLToPath } from 'node:url';
import { context } from 'esbuild';
import { ownScreenBuild } from '../ownScreen';

// npm run parts: every part of src/ui in its states, in both themes and languages, drawn anew at each change.
const folder = fileURLToPath(new URL('.', import.meta.url));
const parts = await context({ ...ownScreenBuild('parts/partsScreen.tsx'), outdir: folder, write: false });
await parts.watch();
const { port } = await parts.serve({ servedir: folder, port: Number(process.env.PORT || 5190) });
console.log(`The parts are shown at http://localhost:${port}/ (?width=360 narrows them)`);
