// Which way imports may run. The map of folders stands in the README.
const areas = 'chat|market|work|tasks|meeting|files|account|links|skills|agents|connectors';

/** @type {import('dependency-cruiser').IConfiguration} */
module.exports = {
  forbidden: [
    {
      name: 'no-circle',
      severity: 'error',
      comment: 'Two files that import each other: move what both need into a third.',
      from: {},
      to: { circular: true, viaOnly: { dependencyTypesNot: ['type-only', 'dynamic-import'] } },
    },
    {
      name: 'floor-knows-no-area',
      severity: 'error',
      comment: 'The floor serves every area: hand the value down through a getter or a registration.',
      from: { path: '^src/(app/(host|net|base)|i18n|ui)/' },
      to: { path: `^src/(${areas}|pages|app/(start|shell|overlay))/` },
    },
    {
      name: 'nobody-imports-the-roof',
      severity: 'error',
      comment:
        'List a screen in your routes.ts, a sheet in your sheets.ts; shared parts stand in ui/ and app/.',
      from: { path: `^src/(${areas}|pages)/` },
      to: { path: '^src/app/(shell|overlay)/' },
    },
    {
      name: 'nobody-imports-the-start',
      severity: 'error',
      comment: 'The start loads the application, never the reverse.',
      from: { pathNot: '^src/app/start/' },
      to: { path: '^src/app/start/' },
    },
    {
      name: 'chat-engine-knows-no-screen',
      severity: 'error',
      comment: 'The engine serves every part of the chat and knows no area: hand in what it needs.',
      from: { path: '^src/chat/engine/' },
      to: { path: `^src/(chat/(?!engine/)|(${areas.replace('chat|', '')})/)` },
    },
    {
      name: 'nobody-imports-the-chat-page',
      severity: 'error',
      comment: 'The chat page stands on everything else: move what others need to its own folder of chat/.',
      from: { path: `^src/(${areas}|pages)/`, pathNot: '^src/chat/(screen/|[^/]+$)' },
      to: { path: '^src/chat/screen/' },
    },
    {
      name: 'answers-know-no-composer',
      severity: 'error',
      comment: 'Answers are drawn where nobody writes, too.',
      from: { path: '^src/chat/render/' },
      to: { path: '^src/chat/composer/' },
    },
    {
      name: 'drawer-behind-the-chat-page',
      severity: 'error',
      comment:
        'The list of earlier conversations opens beside the page: what others need of it stands in a folder of its own.',
      from: { path: '^src/chat/', pathNot: '^src/chat/(history/|screen/|[^/]+$)' },
      to: { path: '^src/chat/history/' },
    },
    {
      name: 'chat-knows-no-team-work',
      severity: 'error',
      comment: 'Team work stands on the chat: what both need of the experts is in chat/experts/.',
      from: { path: '^src/chat/', pathNot: '^src/chat/screen/' },
      to: { path: '^src/work/' },
    },
    {
      name: 'team-work-loads-for-itself',
      severity: 'error',
      comment: 'Load with useLoad, usePages, forAccount and callService, as every other area does.',
      from: { path: '^src/', pathNot: '^src/work/' },
      to: { path: '^src/work/data/requests/', pathNot: '/(workApi|workIdentity)\\.ts$' },
    },
    {
      name: 'securities-know-no-home',
      severity: 'error',
      comment: 'The market home leads to securities, never the reverse: shared data is in market/data/.',
      from: { path: '^src/market/(data|cards|detail)/' },
      to: { path: '^src/market/home/' },
    },
    {
      name: 'pages-stand-alone',
      severity: 'error',
      comment: 'The phone loads each of these without the application: write the little that it needs there.',
      from: { path: '^src/pages/([^/]+)/' },
      to: { path: '^src/', pathNot: '^src/pages/$1/' },
    },
    {
      name: 'nobody-imports-a-page',
      severity: 'error',
      comment: 'Standalone pages are built apart, for the phone alone.',
      from: { path: '^src/(?!pages/)' },
      to: { path: '^src/pages/' },
    },
    {
      name: 'engines-without-react',
      severity: 'error',
      comment:
        'An engine holds its logic free of React; thin hooks (use*.ts) and views (*.tsx) stand beside it.',
      from: {
        path: '^src/(chat/engine|market/data|app/host|app/net|assets)/',
        pathNot: '(/use[A-Z][^/]*\\.tsx?$|\\.tsx$)',
      },
      to: { path: 'node_modules/(react|react-dom|react-redux|antd-mobile)/' },
    },
    {
      name: 'ui-kit-behind-ui',
      severity: 'error',
      comment:
        'The UI kit can be replaced one day: use what src/ui makes of it, or wrap there what is missing.',
      from: {
        path: '^src/',
        pathNot: '^src/(ui/|i18n/LocaleProvider)|\\.test\\.tsx?$',
      },
      to: { path: 'node_modules/antd-mobile/' },
    },
    {
      name: 'two-sides-of-a-protocol',
      severity: 'error',
      comment:
        'The application and its stand-in are written from the protocol, so that a mistake on one side shows.',
      from: { path: '^src/' },
      to: { path: '^local/' },
    },
    {
      name: 'two-sides-of-a-protocol-back',
      severity: 'error',
      comment:
        'The application and its stand-in are written from the protocol, so that a mistake on one side shows.',
      from: { path: '^local/' },
      to: { path: '^src/' },
    },
    {
      name: 'not-found',
      severity: 'error',
      comment: 'This import leads nowhere, or to a package that package.json does not name.',
      from: {},
      to: { couldNotResolve: true, pathNot: '^orvex-messages/' },
    },
  ],
  options: {
    doNotFollow: { path: 'node_modules' },
    tsPreCompilationDeps: true,
    enhancedResolveOptions: {
      extensions: ['.ts', '.tsx', '.js', '.mjs', '.json', '.css'],
      exportsFields: ['exports'],
      conditionNames: ['import', 'browser', 'types', 'default'],
    },
    tsConfig: { fileName: 'tsconfig.json' },
  },
};
