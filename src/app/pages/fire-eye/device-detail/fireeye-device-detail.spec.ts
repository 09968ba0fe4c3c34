import { TestBed } from '@angular/core/testing';
import { ActivatedRoute, convertToParamMap } from '@angular/router';
import { EMPTY, of } from 'rxjs';
import { CommonService } from '@app/services/common.service';
import { FireEyeDevice, FireEyeService } from '@app/services/fire-eye.service';
import { OverlayService } from '@app/services/overlay.service';
import { Missing } from '@app/services/request/readers';
import { FireeyeDeviceDetailPage } from './fireeye-device-detail.page';

it('keeps showing a camera after an error, but not after it was unbound', () => {
  const camera: FireEyeDevice = { id: 1 };
  const answers = [camera, new Missing(), undefined];
  const service = { getDeviceSingleData: () => of(answers.shift()) };
  TestBed.configureTestingModule({
    providers: [
      { provide: ActivatedRoute, useValue: { snapshot: { queryParamMap: convertToParamMap({ id: 1 }) } } },
      { provide: CommonService, useValue: { holds: () => EMPTY } },
      { provide: FireEyeService, useValue: service },
      { provide: OverlayService, useValue: {} },
    ],
  });
  const page = TestBed.runInInjectionContext(() => new FireeyeDeviceDetailPage());
  for (const shown of [camera, camera, undefined]) {
    page.ionViewWillEnter();
    expect(page.topCards).toBe(shown);
  }
});
