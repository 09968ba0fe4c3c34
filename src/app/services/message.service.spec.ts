import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { MessageService } from './message.service';

it('loads the unread counts once for simultaneous calls, and again after a deletion', () => {
  TestBed.configureTestingModule({ providers: [provideHttpClient(), provideHttpClientTesting()] });
  const messageService = TestBed.inject(MessageService);
  const backend = TestBed.inject(HttpTestingController);
  const counts: unknown[] = [];
  const ask = () => messageService.getUnreadData().subscribe(({ obj }) => counts.push(obj));
  const answer = (obj: unknown) => backend.expectOne(({ url }) => url.endsWith('Count')).flush({ status: 200, obj });
  ask();
  ask();
  answer(5);
  messageService.deleteData({ ids: [1] }).subscribe(ask);
  backend.expectOne(({ url }) => url.endsWith('/deleteMessage')).flush({ status: 200 });
  answer(4);
  expect(counts).toEqual([5, 5, 4]);
});
