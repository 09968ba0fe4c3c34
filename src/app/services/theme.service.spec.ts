/*
 * Runs ThemeService against a fake HTTP backend and records what its theme stream announces.
 * Built-in skins apply without a request, so their tests simply await the call. For other names
 * the test starts the call, lets `answer` deliver a response, and then compares the service's
 * fields and the announcements.
 */
import { TestBed } from '@angular/core/testing';
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { ThemeService } from './theme.service';

/**
 * A timer runs only after pending promise callbacks, so the service has finished its awaits after
 * a flush once this resolves.
 */
const settle = () => new Promise((resolve) => setTimeout(resolve));
const pictures = (count: number) => Array.from({ length: count }, (_, index) => `http://pictures.example/${index + 1}.png`);

describe('ThemeService', () => {
  let service: ThemeService;
  let backend: HttpTestingController;
  let announced: (string | false)[];

  beforeEach(() => {
    TestBed.configureTestingModule({ providers: [provideHttpClient(), provideHttpClientTesting()] });
    service = TestBed.inject(ThemeService);
    backend = TestBed.inject(HttpTestingController);
    announced = [];
    // The stream replays its current value to a new subscriber, so each list starts with false.
    service.getActiveTheme().subscribe((name) => announced.push(name));
  });

  async function answer(name: string, count: number) {
    const content = pictures(count)
      .map((address) => `<img src="${address}" alt="">`)
      .join('');
    // Fails unless exactly one open request asks for this name.
    const request = backend.expectOne(({ body }) => (body as { infoName: string }).infoName === name);
    request.flush({ status: 200, listObj: [{ content, keyword: '#ffffff' }] });
    await settle();
  }

  it('applies and removes a built-in skin', async () => {
    await service.setActiveTheme('year1');
    expect(localStorage.getItem('theme')).toBe('year1');
    expect(service.tabsIcons[0]).toEqual({ icon: 'assets/img/theme/11/1.png', selected: 'assets/img/theme/11/11.png' });
    expect(service.tabsIcons[3].icon).toBe('assets/img/theme/11/2.png');
    await service.setActiveTheme('qorv2');
    expect(service).toMatchObject({ topBg: 'assets/img/theme/6/topbg.png', topColor: '#000000', userBg: '' });
    await service.getUserBg();
    expect(service.userBg).toBe('assets/img/theme/6/userbg.png');
    await service.setActiveTheme('');
    expect(service).toMatchObject({ tabsIcons: [], topBg: '', topColor: '', userBg: 'assets/img/theme/6/userbg.png' });
    // Switching to a built-in skin leaves `userBg` alone; it changes only with this call.
    await service.getUserBg();
    expect(service.userBg).toBe('');
    expect(announced).toEqual([false, 'year1', 'qorv2', '']);
  });

  it.each([
    [10, { tabsIcons: [], userBg: '', tabBg: '', topBg: '' }],
    [12, { userBg: pictures(12)[10], tabBg: pictures(12)[11], topBg: '', topColor: '#ffffff' }],
    [13, { topBg: pictures(13)[12] }],
  ])('loads a skin with %i images from the backend', async (count, skin) => {
    // Not awaited, because the promise stays pending until `answer` flushes the request.
    void service.setActiveTheme('spring');
    expect(announced).toEqual([false]);
    await answer('spring', count);
    expect(service).toMatchObject(skin);
    // The first ten addresses form five icon pairs, but exactly ten give no skin at all. With 12,
    // indexes 10 and 11 fill `userBg` and `tabBg`, and `topBg` stays empty.
    expect(service.tabsIcons).toHaveLength(count > 10 ? 5 : 0);
    expect(announced).toEqual([false, 'spring']);
  });

  it('ignores a skin that is loaded after another one was selected', async () => {
    void service.setActiveTheme('spring');
    await service.setActiveTheme('qorv1');
    // The stored name is now qorv1, so the late response is dropped and spring is never announced.
    await answer('spring', 13);
    expect(service.topBg).toBe('assets/img/theme/5/topbg.png');
    expect(announced).toEqual([false, 'qorv1']);
  });
});
