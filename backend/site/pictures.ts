/** Pictures by kind: each is drawn from its name when somebody looks at it. */
export const pictures: Record<string, (name: string) => string> = {
  portrait: (name) => {
    const [light, dark] = colours(name);
    return svg(
      200,
      200,
      light,
      dark,
      '<circle cx="100" cy="78" r="34" fill="#fff" opacity=".92"/><path d="M32 200c4-52 34-76 68-76s64 24 68 76z" fill="#fff" opacity=".92"/>',
    );
  },
};

const palettes = [
  ['#5b9dff', '#2f6fed'],
  ['#36c5a8', '#16917c'],
  ['#ffb25e', '#f07f2e'],
  ['#8f8cf5', '#5f5bd6'],
  ['#5cc2f2', '#2a86c9'],
  ['#ff8f7d', '#e3553f'],
];

function colours(name: string): string[] {
  // The same name gets the same colours each time. For "ab" the sum is 97 + 98 = 195, and 195 % 6
  // = 3 picks the fourth palette; an empty name gets the first.
  const sum = [...name].reduce((total, letter) => total + letter.charCodeAt(0), 0);
  return palettes[sum % palettes.length];
}

/**
 * Draws `content` over a diagonal gradient between the two colours. The content is inserted as
 * markup, in coordinates from 0 to `width` and `height`.
 */
function svg(width: number, height: number, from: string, to: string, content: string): string {
  return `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="0 0 ${width} ${height}"><defs><linearGradient id="g" x2=".6" y2="1"><stop stop-color="${from}"/><stop offset="1" stop-color="${to}"/></linearGradient></defs><rect width="${width}" height="${height}" fill="url(#g)"/>${content}</svg>`;
}
