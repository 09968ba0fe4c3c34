import { Directive, ElementRef, Input, OnChanges, inject } from '@angular/core';

/** Updates the value of a text field only while it has no focus, so that no character is lost while the user types. */
@Directive({ selector: 'input[appIdleValue]', host: { '(blur)': 'show()' }, standalone: false })
export class IdleValueDirective implements OnChanges {
  @Input({ required: true }) appIdleValue: string | number = '';
  private readonly field = inject<ElementRef<HTMLInputElement>>(ElementRef).nativeElement;

  ngOnChanges(): void {
    if (!this.field.matches(':focus')) this.show();
  }

  show(): void {
    this.field.value = `${this.appIdleValue}`;
  }
}
