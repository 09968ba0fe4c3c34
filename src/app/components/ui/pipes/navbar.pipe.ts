import { Pipe, PipeTransform } from '@angular/core';
import { AppCatalogueEntry, findApp } from '@app/services/app-catalogue';

/** The label or icon of a catalogue entry; its picture stands in for an icon that it lacks. */
@Pipe({ name: 'navbar', standalone: false })
export class NavbarPipe implements PipeTransform {
  transform(id: number | string, field: keyof AppCatalogueEntry): string {
    const entry = findApp(id);
    return String(entry?.[field] || entry?.img || '');
  }
}
