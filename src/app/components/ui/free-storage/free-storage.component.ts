/*
 * Asks the phone for its free bytes once, when the component starts, and shows them in units of
 * 1024³ bytes.
 */
import { Component, NgModule, OnInit, inject } from '@angular/core';
import { PhoneService } from '@app/platform/phone';

const gigabyte = 1024 ** 3;

/** Free storage of the phone, if known. */
@Component({
  selector: 'app-free-storage',
  template: `
    @if (freestorage !== undefined) {
      剩余{{ freestorage }}G空间
    }
  `,
  styleUrl: 'free-storage.component.scss',
  standalone: false,
})
export class FreeStorageComponent implements OnInit {
  freestorage?: number;
  private readonly phone = inject(PhoneService);

  async ngOnInit(): Promise<void> {
    const bytes = await this.phone.freeStorage();
    // Rounds down to one decimal, so 2.79 becomes 27.9, then 27, then 2.7. A result of 0 is still
    // shown, because the template only hides undefined.
    if (bytes !== undefined) this.freestorage = Math.floor((bytes / gigabyte) * 10) / 10;
  }
}

@NgModule({ declarations: [FreeStorageComponent], exports: [FreeStorageComponent] })
export class FreeStorageModule {}
