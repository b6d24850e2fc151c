/**
 * Holds the fixed looks that buildChartOption spreads over an agent's settings. The spread is
 * shallow: a nested object such as textStyle replaces the agent's whole, so what it lacks here is
 * lost rather than kept.
 */
const axisText = { fontSize: 12, color: '#666666' };
const axisLine = { width: 1, color: '#3E4149' };

export const VALUE_AXIS_STYLE = {
  nameTextStyle: axisText,
  axisTick: { show: true, length: 2, lineStyle: axisLine },
  axisLabel: { margin: 8, textStyle: axisText },
  axisLine: { show: true, lineStyle: axisLine },
  splitLine: {
    show: true,
    lineStyle: { width: 1, color: '#90959D', type: [2, 2], dashOffset: 4, cap: 'butt' },
  },
};

/**
 * barNames copies the axisLabel from here and adds to it when names break or slant, so a change
 * shows under bars too.
 */
export const CATEGORY_AXIS_STYLE = {
  axisTick: { interval: 0, show: true, lineStyle: axisLine },
  axisLabel: { overflow: 'truncate', margin: 12, textStyle: axisText },
  axisLine: { show: true, lineStyle: axisLine },
  splitLine: { show: false },
  scale: true,
};

/**
 * The width is what a long title is cut to; truncating needs one.
 */
export const TITLE_STYLE = {
  top: 8,
  left: 'center',
  textStyle: {
    width: 200,
    fontSize: 14,
    fontWeight: 'bold',
    color: '#000',
    lineHeight: 22,
    overflow: 'truncate',
    ellipsis: '...',
  },
};

export const TOOLTIP_STYLE = {
  padding: [4, 12],
  axisPointer: {
    type: 'cross',
    lineStyle: { type: 'dashed' },
    label: { backgroundColor: 'rgba(70, 70, 70, 0.7)' },
  },
  backgroundColor: 'rgba(70, 70, 70, 0.7)',
  textStyle: { color: 'rgba(254, 254, 254, 0.9)', fontSize: 14, lineHeight: 22 },
};

export const LEGEND_STYLE = {
  type: 'scroll',
  padding: [4, 0, 0, 0],
  textStyle: { padding: [0, 8], color: '#000' },
  orient: 'horizontal',
  bottom: 12,
};

/**
 * Spread over LEGEND_STYLE: bottom becomes 20 instead of 12, while the padding from there stays.
 */
export const PIE_LEGEND_STYLE = {
  type: 'scroll',
  orient: 'horizontal',
  bottom: 20,
  left: 'center',
  itemWidth: 12,
  itemHeight: 12,
  textStyle: { fontSize: 12, color: '#000' },
  pageTextStyle: { color: '#666666' },
};
