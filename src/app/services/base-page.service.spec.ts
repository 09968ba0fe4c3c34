import { TestBed } from '@angular/core/testing';
import { AlertController } from '@ionic/angular/alert-controller';
import { BasePageService } from './base-page.service';

it('asks once for a double tap, and anew after that', async () => {
  const create = vi.fn(() => Promise.resolve({ present: () => Promise.resolve() }));
  TestBed.configureTestingModule({ providers: [{ provide: AlertController, useValue: { create } }] });
  const basePageService = TestBed.inject(BasePageService);
  const ask = () => basePageService.alertCancel({ message: '确定解绑吗？' }, vi.fn());
  await Promise.all([ask(), ask()]);
  expect(create).toHaveBeenCalledTimes(1);
  await ask();
  expect(create).toHaveBeenCalledTimes(2);
});
