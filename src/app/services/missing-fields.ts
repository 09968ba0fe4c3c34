const unfilled = '.empty, .ui-empty, ion-select:not(.has-value), app-photo:not(:has(.cancel))';
const written = 'input:not([type=checkbox], [type=file], [type=hidden]), textarea';

/** Blanks alone are nothing. */
function isUnfilled(field: Element): boolean {
  const find = (selector: string) => [...(field.matches(selector) ? [field] : []), ...field.querySelectorAll(selector)];
  return find(unfilled).length > 0 || find(written).some((box) => !(box as HTMLInputElement).value.trim());
}

/** A heading is marked for the field behind it. */
const fieldOf = (marked: Element) => (marked.matches('h2, p, span') ? marked.nextElementSibling : marked);

/** Marks what must be filled in on the screen in front and is not, each until it is touched, and brings the first into view. */
export function showMissing(document: Document): void {
  const screen = [...document.querySelectorAll('.ion-page:not(.ion-page-hidden)')].at(-1);
  const missing = [...(screen?.querySelectorAll('.required, .needed') ?? [])]
    .map(fieldOf)
    .filter((field) => !!field?.getClientRects().length && isUnfilled(field)) as Element[];
  for (const { classList } of missing) classList.add('ui-missing');
  for (const field of missing)
    for (const touch of ['click', 'input'])
      field.addEventListener(touch, () => field.classList.remove('ui-missing'), { once: true });
  missing[0]?.scrollIntoView({ block: 'center', behavior: 'smooth' });
}
