import { ChangeDetectionStrategy, Component, NgModule, booleanAttribute, input, model } from '@angular/core';
import { FormsModule } from '@angular/forms';

/** A box for a short free text, of which it takes no more than fits. */
@Component({
  selector: 'app-limited-text',
  templateUrl: 'limited-text.component.html',
  styleUrl: 'limited-text.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
  // Only the text box inside has it.
  host: { '[attr.placeholder]': 'null' },
  standalone: false,
})
export class LimitedTextComponent {
  readonly text = model<string>();
  readonly placeholder = input('');
  readonly counter = input(true);
  readonly readonly = input(false, { transform: booleanAttribute });
  /** 0 for no limit. */
  readonly maxLength = input(50);
  readonly rows = input(6);

  /** Some keyboards write past the length that a text box allows. Blanks alone are no text. */
  calculate(box: HTMLTextAreaElement): void {
    const text = box.value.slice(0, this.maxLength() || undefined);
    if (text !== box.value) box.value = text;
    this.text.set(text.trim() && text);
  }
}

@NgModule({ declarations: [LimitedTextComponent], imports: [FormsModule], exports: [LimitedTextComponent] })
export class LimitedTextModule {}
