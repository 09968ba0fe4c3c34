/*
 * Checks that one read hands over a single code and that returning from the scanner ends the
 * listening. Navigation and the screen stack are stubs, while codes travel through the injected
 * `EventsService`.
 */
import { TestBed } from '@angular/core/testing';
import { NavController } from '@ionic/angular';
import { BasePageService } from '@app/services/base-page.service';
import { EventsService } from '@app/services/events.service';
import { FaultService } from '@app/services/fault.service';
import { ScreenStack } from '@app/services/screen-stack';
import { LabelScan } from './label-scan';

describe('LabelScan', () => {
  it('passes on one code, and none after the user has returned without scanning', async () => {
    let comeBack = (): void => undefined;
    const screens = { forThisScreen: () => (act: () => void) => (comeBack = act) };
    TestBed.configureTestingModule({
      providers: [
        LabelScan,
        { provide: BasePageService, useValue: {} },
        { provide: FaultService, useValue: {} },
        { provide: NavController, useValue: { navigateForward: () => Promise.resolve(true) } },
        { provide: ScreenStack, useValue: screens },
      ],
    });
    const take = vi.fn();
    const tell = (text: string) => TestBed.inject(EventsService).observer?.next(text);
    TestBed.inject(LabelScan).read(take);
    tell('A1');
    tell('A2');
    expect(take).toHaveBeenCalledExactlyOnceWith('A1');
    TestBed.inject(LabelScan).read(take);
    // `read` registers its return callback in a `then`, so one microtask turn must pass first.
    // Without it, `comeBack` would still be the empty function, and the second read would take the
    // menu text as a code.
    await Promise.resolve();
    comeBack();
    tell('a choice in some menu');
    expect(take).toHaveBeenCalledOnce();
  });
});
