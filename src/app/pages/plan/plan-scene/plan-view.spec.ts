/*
 * Tests the geometry of the floor plan with plain numbers, without a canvas or renderer. Most
 * cases open a view of 400 x 800 CSS pixels, send it finger positions as a gesture would, and
 * compare the scale, the offset or converted positions. The last test covers the two helpers for
 * lines and for floors without a picture.
 */
import { PlanView, extentOf, readLine } from './plan-view';

/** A screen with two device pixels per CSS pixel, and a picture that is twice as wide as high. */
function open(picture = { width: 3000, height: 1500 }, density = 2) {
  // With a density of 2 the scene is 800 x 1600 units. The default picture then has 3000 / 1600 =
  // 1.875 pixels per unit and fits exactly at a scale of 0.5.
  const view = new PlanView({ width: 400, height: 800 }, density);
  view.fit(picture);
  return view;
}
const origin = { x: 0, y: 0 };

describe('floor plan view', () => {
  it('rotates the picture by 90° clockwise, and fits its width to the height of the canvas', () => {
    const view = open();
    expect(view.toCanvas(origin)).toEqual({ x: 400, y: 0 });
    expect(view.toCanvas({ x: 3000, y: 1500 })).toEqual({ x: 0, y: 800 });
    expect(view.toCanvas({ x: 1500, y: 0 })).toEqual({ x: 400, y: 400 });
  });

  it('keeps the position of the point between the fingers while zooming', () => {
    const view = open();
    const point = { x: 1500, y: 750 };
    const { x, y } = view.toCanvas(point);
    view.startPinch({ x: x - 40, y }, { x: x + 40, y });
    // The distance grows from 80 to 240, so the scale goes from 0.5 to 1.5. Several steps are
    // needed to show that the growth of each one is relative to the step before.
    for (const half of [60, 90, 120]) view.pinch({ x: x - half, y }, { x: x + half, y });
    expect(view.scale).toBe(1.5);
    expect(view.toCanvas(point).x).toBeCloseTo(x);
    expect(view.toCanvas(point).y).toBeCloseTo(y);
  });

  it('does not zoom to a scale of 4 or more, or if both fingers are at the same position', () => {
    const view = open(undefined, 3);
    const spread = (distance: number) => view.pinch(origin, { x: distance, y: 0 });
    view.startPinch(origin, { x: 100, y: 0 });
    // The pinch starts at a scale of 1/3 and a distance of 100. A distance of 1210 would give 4.03
    // and is ignored, so the previous scale stays, while 300 gives 1.
    expect([1210, 300, 1210].map((distance) => (spread(distance), view.scale))).toEqual([1 / 3, 1, 1]);
    // A distance of 0 makes the ratio infinite, and infinity times 0 is NaN. `pinch` must reject
    // that too, or the scale and offset would become NaN.
    view.startPinch(origin, origin);
    spread(0);
    expect(view.scale).toBe(1);
  });

  it.each([
    ['as wide as the canvas is high', { width: 3000, height: 1500 }, { x: 0, y: 0, width: 400, height: 800 }],
    ['higher than the canvas is wide', { width: 4000, height: 3000 }, { x: 0, y: 133, width: 400, height: 533 }],
  ])('shows the whole picture at first and at the smallest scale, if it is %s', (_, picture, place) => {
    const shown = (view: PlanView) => {
      const [start, end] = [view.toCanvas(origin), view.toCanvas({ x: picture.width, y: picture.height })];
      return { x: end.x, y: start.y, width: start.x - end.x, height: end.y - start.y };
    };
    // Adding 0 turns -0 into 0, because `toEqual` tells them apart.
    const rounded = (box: object) => Object.fromEntries(Object.entries(box).map(([key, value]) => [key, Math.round(value) + 0]));
    for (const density of [1, 2, 3]) {
      const view = open(picture, density);
      expect(rounded(shown(view))).toEqual(place);
      view.startPinch(origin, { x: 100, y: 0 });
      // Zooms in to three times the smallest scale, then asks for a fifth of it, which is limited
      // to the smallest scale.
      for (const distance of [300, 20]) view.pinch(origin, { x: distance, y: 0 });
      expect(rounded(shown(view))).toEqual(place);
    }
  });

  it('keeps its scale if the same floor is shown again', () => {
    const view = open();
    view.startPinch(origin, { x: 100, y: 0 });
    view.pinch(origin, { x: 200, y: 0 });
    view.fit({ width: 3000, height: 1500 });
    expect(view.scale).toBe(1);
  });

  it('can be dragged to the edges of the picture, but not beyond', () => {
    const view = open();
    view.startPinch({ x: 190, y: 400 }, { x: 210, y: 400 });
    view.pinch({ x: 180, y: 400 }, { x: 220, y: 400 });
    view.startDrag({ x: 200, y: 400 });
    // Each drag counts from the start offset of (-200, -400), so going past an edge does not shift
    // later positions. The offset is copied because the view changes the same object on each move.
    const offsets = [100, 900, 150, -900, 200].map((x) => (view.drag({ x, y: x + 200 }), { ...view.offset }));
    expect(offsets).toEqual([
      { x: -300, y: -500 },
      { x: 0, y: 0 },
      { x: -250, y: -450 },
      { x: -400, y: -800 },
      { x: -200, y: -400 },
    ]);
  });

  it('places the card below its point, or above it if there is not enough room', () => {
    const view = open();
    // At a scale of 0.5 the gap is 7.5. The point at 1800 lies at y = 480, and 480 + 7.5 + 290
    // still fits into 800. The point at 2100 lies at y = 560 and does not, so its card is measured
    // from the bottom.
    expect([0, 1800, 2100, 3000].map((x) => view.cardPlace({ x, y: 0 }))).toEqual([
      { top: 7.5 },
      { top: 487.5 },
      { bottom: 247.5 },
      { bottom: 7.5 },
    ]);
  });
});

it('parses only valid lines, and calculates the size of a floor without a picture', () => {
  expect(readLine('[{"x":1,"y":2},{"x":3,"y":4}]')).toHaveLength(2);
  // Covers text that does not parse, values that are not arrays, and corners without numeric
  // coordinates.
  expect(['', undefined, 'x', '{}', 'null', '[1]', '[null]', '[{"x":"1","y":2}]'].map(readLine)).toEqual(Array(8).fill([]));
  const { width, height } = extentOf([
    { x: 100, y: 900 },
    { x: 2000, y: 10 },
  ]);
  expect(width).toBeGreaterThan(2000);
  expect(height).toBeGreaterThan(900);
});
