import { Component, inject, model } from '@angular/core';
import { BasePageService } from '@app/services/base-page.service';
import { wholeNumber } from './whole-number';

const least = 1;
const most = 999;

/** Number input for the count of devices, with buttons to increase and decrease it. */
@Component({
  selector: 'app-count-stepper',
  templateUrl: 'count-stepper.component.html',
  host: { class: 'ui-stepper' },
  standalone: false,
})
export class CountStepperComponent {
  readonly num = model<number>(least);
  private readonly basePageService = inject(BasePageService);

  lessNumber(): void {
    if (this.num() > least) this.num.set(this.num() - 1);
    else this.tooFew();
  }

  addNumber(): void {
    if (this.num() < most) this.num.set(this.num() + 1);
    else void this.basePageService.toast({ message: `数量最大值为${most}` });
  }

  /** An empty field counts as 0 until it loses the focus. */
  type(text: string): void {
    this.num.set(wholeNumber(text));
  }

  number(): void {
    if (this.num() >= least) return;
    this.num.set(least);
    this.tooFew();
  }

  /** Shows the number in the text field, or nothing if it is 0. */
  show(field: HTMLInputElement): void {
    field.value = `${this.num() || ''}`;
  }

  private tooFew(): void {
    void this.basePageService.toast({ message: `数量最少数为${least}` });
  }
}
