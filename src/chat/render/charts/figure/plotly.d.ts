declare module 'plotly.js-*min' {
  const library: import('./figureLibrary').FigureLibrary;
  export default library;
}
