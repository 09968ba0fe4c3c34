import { ChangeDetectionStrategy, Component, NgModule, booleanAttribute, input, model } from '@angular/core';
import { FormsModule } from '@angular/forms';

/** Text area with a maximum length and a character counter. */
@Component({
  selector: 'app-limited-text',
  templateUrl: 'limited-text.component.html',
  styleUrl: 'limited-text.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
  // Removes the attribute from this element, because only the text area inside needs it.
  host: { '[attr.placeholder]': 'null' },
  standalone: false,
})
export class LimitedTextComponent {
  readonly text = model<string>();
  readonly placeholder = input('');
  /** Whether the number of characters is shown, or the text to show instead. */
  readonly counter = input<boolean | string>(true);
  readonly readonly = input(false, { transform: booleanAttribute });
  /** Maximum number of characters; 0 for no limit. */
  readonly maxLength = input(50);
  readonly rows = input(6);

  /** Shortens the text to the maximum length, which some keyboards ignore. A text of only spaces counts as empty. */
  calculate(box: HTMLTextAreaElement): void {
    const text = box.value.slice(0, this.maxLength() || undefined);
    if (text !== box.value) box.value = text;
    this.text.set(text.trim() && text);
  }
}

@NgModule({ declarations: [LimitedTextComponent], imports: [FormsModule], exports: [LimitedTextComponent] })
export class LimitedTextModule {}
