import { Component, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular';
import { queryChanges } from '@app/screen';

/** Shows the options for an unused label: to register a check point, or to move an existing one to this label. */
@Component({
  selector: 'app-device-index',
  templateUrl: 'device-index.page.html',
  styleUrl: 'device-index.page.scss',
  standalone: false,
})
export class DeviceIndexPage {
  params = { qrNo: '', id: '' };
  private readonly navigation = inject(NavController);

  constructor() {
    queryChanges(inject(ActivatedRoute)).subscribe(
      ({ qrNo = '', id = '' }) => (this.params = qrNo ? { qrNo, id } : { qrNo, id: '' }),
    );
  }

  toPath(path: string): void {
    void this.navigation.navigateForward(path, { queryParams: { ...this.params, relative: 'home' } });
  }

  closeCurr(): void {
    void this.navigation.navigateBack('/tabs/tab1');
  }
}
