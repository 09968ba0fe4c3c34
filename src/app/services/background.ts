/**
 * The CSS image of a background that a skin names, '' for none. A picture from the web counts only once it has loaded,
 * so that nothing is painted over by half a picture or a broken one.
 */
export async function backgroundImage(address: string): Promise<string> {
  const image = address && `url(${JSON.stringify(address)})`;
  return address.includes('http') && !(await loads(address)) ? '' : image;
}

function loads(address: string): Promise<boolean> {
  return new Promise((resolve) => {
    const picture = new Image();
    picture.onload = () => resolve(true);
    picture.onerror = () => resolve(false);
    picture.src = address;
  });
}
