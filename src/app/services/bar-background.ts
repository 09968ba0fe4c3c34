const white = '#ffffff';

/** The background that a skin's picture gives a bar: plain white without one, or when it can't be loaded. */
export async function barBackground(picture: string): Promise<string> {
  if (!picture || (picture.includes('http') && !(await canLoad(picture)))) return white;
  const address = new URL(picture, document.baseURI).href;
  return `${white} url(${JSON.stringify(address)}) center / cover no-repeat`;
}

function canLoad(address: string): Promise<boolean> {
  return new Promise((resolve) => {
    const image = new Image();
    image.onload = () => resolve(true);
    image.onerror = () => resolve(false);
    image.src = address;
  });
}
