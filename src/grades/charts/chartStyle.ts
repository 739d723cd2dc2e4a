/** Indexed by month, 0 to 11. */
export const MONTH_LABELS_SHORT = [
  'Jan',
  'Feb',
  'Mär',
  'Apr',
  'Mai',
  'Jun',
  'Jul',
  'Aug',
  'Sep',
  'Okt',
  'Nov',
  'Dez',
];

/** The parts of a chart's tooltip, as inline styles. */
export const CHART_TOOLTIP_STYLE = {
  box: {
    borderRadius: 12,
    border: '1px solid rgb(var(--surface-border-rgb))',
    background: 'rgb(var(--surface-strong-rgb))',
    boxShadow: 'var(--float-shadow)',
  },
  label: { color: 'var(--text-2)', fontWeight: 600 },
  item: { color: 'var(--text-strong)' },
};
