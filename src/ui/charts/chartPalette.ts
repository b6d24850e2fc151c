/** Ten hues, then the same lighter and darker. */
export const CHART_PALETTE = (
  '#2277a2 #f68717 #5fbebf #e05d5d #4a588e #e4c557 #63a074 #906f54 #9da9b4 #8662ac ' +
  '#4d91b4 #f79e44 #7ecacb #e57c7c #6d78a4 #e8d078 #81b28f #a58b75 #b0b9c2 #9d80bc ' +
  '#1b5f82 #c56c12 #4c9899 #b34a4a #3b4672 #b69e46 #4f805d #735943 #7e8790 #6b4e8a'
).split(' ');
