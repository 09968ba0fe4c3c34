import { Directive, ElementRef, Input, OnChanges, inject } from '@angular/core';

/** Shows a value in a text field, but not while the user types there: that could drop a character he has just typed. */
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
