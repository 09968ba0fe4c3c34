/*
 * Checks that `OverlayService` drops a second request for a component that is still opening, with
 * a stub in place of the popover controller.
 */
import { TestBed } from '@angular/core/testing';
import { ModalController } from '@ionic/angular/modal-controller';
import { PopoverController } from '@ionic/angular/popover-controller';
import { MorePopoverComponent as Form } from '@app/components/ui/popovers/more-popover.component';
import { OverlayService } from './overlay.service';

it('opens one overlay for a double tap, and another one for a later tap', async () => {
  const overlay = Object.assign(document.createElement('div'), {
    present: () => Promise.resolve(),
    onDidDismiss: () => Promise.resolve({ data: 'answer' }),
  });
  const create = vi.fn(() => Promise.resolve(overlay));
  TestBed.configureTestingModule({
    providers: [
      { provide: ModalController, useValue: {} },
      { provide: PopoverController, useValue: { create } },
    ],
  });
  const overlays = TestBed.inject(OverlayService);
  // The second call comes while the first still waits for `create`, so it resolves to undefined
  // without an overlay.
  expect(await Promise.all([overlays.popover(Form), overlays.popover(Form)])).toEqual(['answer', undefined]);
  // The component left `opening` once its overlay was presented, so it can open again.
  expect(await overlays.popover(Form)).toBe('answer');
  expect(create).toHaveBeenCalledTimes(2);
});
