/*
 * Tests how the exception form combines loaded types, the previous handling and the user's input,
 * and what it finally saves. Each test calls `open`, which creates the form with stubbed services
 * and returns handles to deliver the types and the previous handling at a chosen moment. The last
 * test also replaces the photo component and the sending of orders.
 */
import { TestBed } from '@angular/core/testing';
import { Subject, of } from 'rxjs';
import { PreviewService } from '@app/components/ui/preview/preview.service';
import { BasePageService } from '@app/services/base-page.service';
import { CommonService } from '@app/services/common.service';
import { ExceptionType } from '@app/services/device';
import { DeviceService } from '@app/services/device.service';
import { Orders } from '@app/services/orders';
import { PhotoService } from '@app/services/photo/photo.service';
import { ExceptionHandlingComponent, ExceptionHandlingModule } from './exception-handling.component';

describe('ExceptionHandlingComponent', () => {
  const types = [7, 8].map((id) => ({ id, faultType: `${id}`, repairProposal: '' }));

  function open() {
    // A subject lets each test decide when the types arrive. It doesn't replay values, so they
    // must be emitted after `ngOnInit` has subscribed.
    const listed = new Subject<ExceptionType[]>();
    TestBed.configureTestingModule({
      imports: [ExceptionHandlingModule],
      providers: [
        { provide: DeviceService, useValue: { findFireFaultTypeList: () => listed } },
        { provide: BasePageService, useValue: { incomplete: vi.fn(), wayBack: vi.fn(() => vi.fn()) } },
        { provide: CommonService, useValue: { loadSetPermission: () => undefined } },
        { provide: PhotoService, useValue: { noPermission: true } },
        { provide: PreviewService, useValue: {} },
      ],
    });
    const fixture = TestBed.createComponent(ExceptionHandlingComponent);
    fixture.componentRef.setInput('deviceType', 2);
    fixture.componentRef.setInput('faultEventType', 1);
    fixture.componentRef.setInput('events', [5]);
    // No test calls `detectChanges`, so the hook is run by hand. The required inputs must be set
    // before, as reading them unset throws.
    fixture.componentInstance.ngOnInit();
    const prefill = (id: number, text: string) => {
      fixture.componentRef.setInput('deviceFaultTypeId', id);
      fixture.componentRef.setInput('description', text);
    };
    return { form: fixture.componentInstance, listed, prefill };
  }

  it('preselects a type only if there is no other', () => {
    const { form, listed } = open();
    listed.next(types);
    expect(form.type).toBeUndefined();
    // The subscription is still open, so this second list replaces the first. Its only type, 8, is
    // then preselected.
    listed.next([types[1]]);
    expect(form.type?.id).toBe(8);
  });

  it.each(['before', 'after'])('shows the previous handling if it is loaded %s the types', (order) => {
    const { form, listed, prefill } = open();
    if (order === 'before') prefill(7, 'earlier');
    listed.next(types);
    if (order === 'after') prefill(7, 'earlier');
    expect([form.type?.id, form.text]).toEqual([7, 'earlier']);
    // Type 9 is not in the list, so nothing is selected.
    prefill(9, 'earlier');
    expect(form.type).toBeUndefined();
  });

  it("keeps the user's input when the previous handling is loaded later", () => {
    const { form, listed, prefill } = open();
    listed.next(types);
    // The empty text is deliberate input: a cleared description must not be refilled with the
    // earlier one.
    Object.assign(form.form.value, { typeId: 8, text: '' });
    prefill(7, 'earlier');
    expect([form.type?.id, form.text]).toEqual([8, '']);
  });

  it('saves a photo that is still being added when the user submits the form', async () => {
    const { form, listed } = open();
    listed.next([types[0]]);
    const taken: string[] = [];
    const settled = async () => void taken.push('http://files/1');
    // The URL gets into `taken` only through `settled`, so the expected `imgArr` depends on the
    // form calling it.
    Object.assign(form, { photos: { settled, startUpload: async () => taken } });
    // Runs the request immediately and reports success for any truthy reply, such as the `{}` from
    // `save`.
    vi.spyOn(TestBed.inject(Orders), 'send').mockImplementation(async (request) => !!(await (request as () => unknown)()));
    const save = vi.fn(() => of({}));
    await form.submit({}, save, async () => false);
    // The id comes from the only listed type, and the empty strings from inputs that were never
    // set.
    expect(save).toHaveBeenCalledWith({ id: 7, describe: '', imgArr: 'http://files/1', previousTime: '' });
  });
});
