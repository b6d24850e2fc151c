declare module 'plotly.js-finance-dist-min' {
  const library: import('./figureLibrary').FigureLibrary;
  export default library;
}

declare module 'plotly.js-cartesian-dist-min' {
  const library: import('./figureLibrary').FigureLibrary;
  export default library;
}
