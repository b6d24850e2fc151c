/** What charts of all areas have in common. */
export const TOOLTIP = {
  confine: true,
  padding: [8, 12],
  borderWidth: 0,
  backgroundColor: 'rgba(20, 23, 31, 0.85)',
  textStyle: { color: '#fff', fontSize: 12, lineHeight: 18 },
  renderMode: 'richText',
};

/** Room for the labels is made inside the plot's own margins. */
export const PLOT = { outerBoundsMode: 'same', outerBoundsContain: 'axisLabel' };
