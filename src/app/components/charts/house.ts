/** What all charts look alike in. The canvas knows no style sheet, so the theme's colours stand here once more. */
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

/** Labels beside a chart, which have little room on a small phone. */
export const smallText = { fontSize: 10, color: chartColors.muted };

/** Legend below a chart. */
export const legendOf = (data: string[]) => ({
  data,
  bottom: 0,
  itemWidth: 10,
  itemHeight: 10,
  itemGap: 6,
  padding: 0,
  textStyle: smallText,
});

/** On a grid whose margins are those of the labels, not of the axes. */
export const labelsInside = { outerBoundsMode: 'same', outerBoundsContain: 'axisLabel' } as const;

/** Stands in the middle of a chart that has nothing to draw. */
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

/** Tooltips are read as HTML: texts of the backend go through here first. */
export const escapeHtml = (text: unknown): string => `${text ?? ''}`.replace(/[&<>"']/g, (sign) => entities[sign]);
