/** Colours of all charts. Copied from the theme, because the canvas can't use CSS variables. */
export const chartColors = {
  red: '#fe5741',
  alarm: '#fb4142',
  orange: '#fd9541',
  blue: '#51bafc',
  grey: '#e0e0e0',
  ink: '#1f2329',
  muted: '#6b7280',
  line: '#e8eaee',
};

/** Style of small labels in and around charts. */
export const smallText = { fontSize: 10, color: chartColors.muted };

export const legendOf = (data: string[]) => ({
  data,
  bottom: 0,
  itemWidth: 10,
  itemHeight: 10,
  itemGap: 6,
  padding: 0,
  textStyle: smallText,
});

/** Lets the margins of the grid refer to the axis labels instead of the axes. */
export const labelsInside = { outerBoundsMode: 'same', outerBoundsContain: 'axisLabel' } as const;

/** Text in the middle of an empty chart. */
export const nothingToShow = (isEmpty: boolean) =>
  isEmpty
    ? {
        text: '暂无数据',
        left: 'center',
        top: 'middle',
        textStyle: { ...smallText, fontSize: 12, fontWeight: 'normal' } as const,
      }
    : undefined;

const entities: Record<string, string> = { '&': '&amp;', '<': '&lt;', '>': '&gt;', '"': '&quot;', "'": '&#39;' };

/** Escapes text from the backend for tooltips, which are HTML. */
export const escapeHtml = (text: unknown): string => `${text ?? ''}`.replace(/[&<>"']/g, (sign) => entities[sign]);
