import { toHundredths } from './hundredths';

const unfilled = '.empty, .ui-empty, ion-select:not(.has-value), app-photo:not(:has(.cancel))';
const written = 'input:not([type=checkbox], [type=file], [type=hidden]), textarea';

/** Whether a text field contains only spaces, or a decimal field no number. */
function isUnwritten({ value, inputMode }: HTMLInputElement): boolean {
  return !value.trim() || (inputMode === 'decimal' && toHundredths(value) === undefined);
}

function isUnfilled(field: Element): boolean {
  const find = (selector: string) => [...(field.matches(selector) ? [field] : []), ...field.querySelectorAll(selector)];
  return find(unfilled).length > 0 || find(written).some((box) => isUnwritten(box as HTMLInputElement));
}

/** If a heading is marked as required, returns the field after it. */
const fieldOf = (marked: Element) => (marked.matches('h2, p, span') ? marked.nextElementSibling : marked);

/**
 * Marks the required fields that are empty on the current screen, until the user touches them. Scrolls to the first one and returns
 * it.
 */
export function showMissing(document: Document): Element | undefined {
  const screen = [...document.querySelectorAll('.ion-page:not(.ion-page-hidden)')].at(-1);
  const missing = [...(screen?.querySelectorAll('.required, .needed') ?? [])]
    .map(fieldOf)
    .filter((field) => !!field?.getClientRects().length && isUnfilled(field)) as Element[];
  for (const { classList } of missing) classList.add('ui-missing');
  for (const field of missing)
    for (const touch of ['click', 'input'])
      field.addEventListener(touch, () => field.classList.remove('ui-missing'), { once: true });
  missing[0]?.scrollIntoView({ block: 'center' });
  return missing[0];
}
