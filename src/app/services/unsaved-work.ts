import { DestroyRef, ElementRef, Injectable, inject } from '@angular/core';

/** The open forms that are not saved yet, and whether the user has changed them. */
@Injectable({ providedIn: 'root' })
export class UnsavedWork {
  private readonly forms = new Map<HTMLElement, () => boolean>();

  get exists(): boolean {
    return this.forms.size > 0;
  }

  hold(form: HTMLElement, hasChanges: () => boolean): void {
    this.forms.set(form, hasChanges);
  }

  release(form: HTMLElement): void {
    this.forms.delete(form);
  }

  isIn(screen: HTMLElement): boolean {
    return this.formsIn(screen).length > 0;
  }

  isChangedIn(screen: HTMLElement): boolean {
    return this.formsIn(screen).some((form) => this.forms.get(form)!());
  }

  /** Call this when the forms of a screen are saved or discarded. */
  releaseIn(screen: HTMLElement): void {
    for (const form of this.formsIn(screen)) this.release(form);
  }

  private formsIn(screen: HTMLElement): HTMLElement[] {
    return [...this.forms.keys()].filter((form) => screen.contains(form));
  }
}

/**
 * Protects a form with unsaved work: NFC tags and notifications open above it, and leaving it with changes needs
 * confirmation. Call it in the constructor of the form's component. The returned function turns the protection off and
 * on again, for a form that stays open after saving.
 */
export function holdWork(hasChanges?: () => boolean): (isWork: boolean) => void {
  const work = inject(UnsavedWork);
  // Unit tests create some pages without an element.
  const form = inject<ElementRef<HTMLElement>>(ElementRef, { optional: true })?.nativeElement;
  if (!form) return () => undefined;
  const hold = (isWork: boolean) => {
    if (!isWork) work.release(form);
    else if (hasChanges || !work.isIn(form)) work.hold(form, hasChanges ?? watchInput(form));
  };
  hold(true);
  inject(DestroyRef).onDestroy(() => hold(false));
  return hold;
}

/** Returns a function that checks whether the user has changed an input since this call. */
export function watchInput(form: HTMLElement): () => boolean {
  let isChanged = false;
  for (const name of ['input', 'ionChange']) form.addEventListener(name, () => (isChanged = true), { once: true });
  return () => isChanged;
}
