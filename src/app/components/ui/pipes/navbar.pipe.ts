import { Pipe, PipeTransform } from '@angular/core';
import { AppCatalogueEntry, findApp } from '@app/services/app-catalogue';

/** Returns a field of an app in the catalogue, such as its label or icon. The picture is used if the field is empty. */
@Pipe({ name: 'navbar', standalone: false })
export class NavbarPipe implements PipeTransform {
  transform(id: number | string, field: keyof AppCatalogueEntry): string {
    const entry = findApp(id);
    return String(entry?.[field] || entry?.img || '');
  }
}
