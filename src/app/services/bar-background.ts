const white = '#ffffff';

/** Returns the CSS background of a bar for an image. It is white if there is no image or it can't be loaded. */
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
