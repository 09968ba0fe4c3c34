/*
 * Checks that the component keeps the project it was created for, although the shared service
 * changes its `projectId` afterwards and an upload event makes the component read the outbox
 * again.
 */
import { TestBed } from '@angular/core/testing';
import { NavController } from '@ionic/angular';
import { BasePageService } from '@app/services/base-page.service';
import { CommonService } from '@app/services/common.service';
import { EventsService } from '@app/services/events.service';
import { Outbox } from '@app/services/kept/outbox';
import { WaitingReportsComponent } from './waiting-reports.component';

it('shows the reports of its own project, also while a screen above shows another project', async () => {
  const common = { projectId: 1 };
  const list = () => Promise.resolve([1, 2].map((projectId) => ({ id: projectId, value: { projectId } })));
  TestBed.configureTestingModule({
    providers: [
      { provide: CommonService, useValue: common },
      { provide: Outbox, useValue: { list } },
      ...[BasePageService, NavController].map((provide) => ({ provide, useValue: {} })),
    ],
  });
  // The field initialisers call `inject`, which needs this context. No template is rendered.
  const component = TestBed.runInInjectionContext(() => new WaitingReportsComponent());
  common.projectId = 2;
  TestBed.inject(EventsService).publish('offlineUploaded');
  // Lets the promises from `list` settle before the result is read.
  await new Promise((resolve) => setTimeout(resolve));
  expect(component.reports.map(({ id }) => id)).toEqual([1]);
});
