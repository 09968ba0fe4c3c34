import { Component, NgModule, ViewEncapsulation, computed, input } from '@angular/core';
import { RichLinksDirective } from './rich-links.directive';

/** Shows HTML text from the backend. Angular removes scripts from it. */
@Component({
  selector: 'app-rich-text',
  template: '<div appRichLinks class="rich-text" [innerHTML]="html()"></div>',
  styleUrl: 'rich-text.component.scss',
  encapsulation: ViewEncapsulation.None,
  standalone: false,
})
export class RichTextComponent {
  readonly content = input<string | undefined>('');
  /** Adds an empty `alt` to pictures without one, so that screen readers skip them. */
  readonly html = computed(() => this.content()?.replace(/<img(?![^>]*\salt=)/gi, '<img alt=""'));
}

@NgModule({ declarations: [RichTextComponent], imports: [RichLinksDirective], exports: [RichTextComponent] })
export class RichTextModule {}
