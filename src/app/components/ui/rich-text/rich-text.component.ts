import { Component, NgModule, ViewEncapsulation, computed, input } from '@angular/core';
import { RichLinksDirective } from './rich-links.directive';

/** Text that the backend's editors wrote as HTML; binding it as inner HTML cleans it of active content. */
@Component({
  selector: 'app-rich-text',
  template: '<div appRichLinks class="rich-text" [innerHTML]="html()"></div>',
  styleUrl: 'rich-text.component.scss',
  encapsulation: ViewEncapsulation.None,
  standalone: false,
})
export class RichTextComponent {
  readonly content = input<string | undefined>('');
  /** Editors don't say what a picture shows: then it is there for the eye alone. */
  readonly html = computed(() => this.content()?.replace(/<img(?![^>]*\salt=)/gi, '<img alt=""'));
}

@NgModule({ declarations: [RichTextComponent], imports: [RichLinksDirective], exports: [RichTextComponent] })
export class RichTextModule {}
