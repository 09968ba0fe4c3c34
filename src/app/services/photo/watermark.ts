import { formatDate } from '@app/services/utilities';

/** The text below a picture: the time, and the place in up to three lines. */
export interface Watermark {
  height: number;
  lines: { text: string; x: number; y: number }[];
}

const lineWidth = 50;
const widthOf = (text: string, index: number) => (text.charCodeAt(index) > 128 ? 2 : 1);

/** Returns the width of a text, in which Chinese characters count twice. */
function getTrueLength(text: string): number {
  let length = 0;
  for (let index = 0; index < text.length; index++) length += widthOf(text, index);
  return length;
}

/** Returns the index at which the first line of the text ends. */
function cutString(text: string, limit: number): number {
  let length = 0;
  for (let index = 0; index < text.length; index++) {
    length += widthOf(text, index);
    if (length >= limit) return index;
  }
  return text.length;
}

export function createWatermark(projectName: string, address: string, time = new Date()): Watermark {
  let place = `${projectName}\n${address}`;
  const length = getTrueLength(place);
  const first = 35;
  const lines = [{ text: formatDate(time, 'YYYY年M月D日 HH:mm:ss'), x: 10, y: first }];
  for (let line = 1; line <= 3 && place; line++) {
    const end = cutString(place, lineWidth);
    const text = place.slice(0, end);
    const goesOn = line === 3 && getTrueLength(place) > 48;
    lines.push({
      text: goesOn ? `${text}…` : text.replace(/^\s+|\s+$/, ''),
      x: line < 3 || goesOn ? 10 : 15,
      y: first + 28 * line,
    });
    place = place.slice(end);
  }
  return { height: length > 98 ? 130 : length > 50 ? 100 : 70, lines };
}
