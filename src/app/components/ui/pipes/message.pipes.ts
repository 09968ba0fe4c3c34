/*
 * Looks up the kind of a message by its code to show its name or picture. Unknown codes give an
 * empty name.
 */
import { Pipe, PipeTransform } from '@angular/core';
import { findMessageKind } from '@app/services/message-kind';
import { Code } from './code';

@Pipe({ name: 'messageType', standalone: false })
export class MessageTypePipe implements PipeTransform {
  transform(code: Code): string {
    return findMessageKind(code)?.name ?? '';
  }
}

@Pipe({ name: 'messageImg', standalone: false })
export class MessageImgPipe implements PipeTransform {
  transform(code: Code): string {
    // The default picture also serves a kind that has no icon.
    return `assets/img/messages/${findMessageKind(code)?.icon ?? 'news-a3.png'}`;
  }
}
