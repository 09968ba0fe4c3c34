/*
 * Tests that the top bar gets the background and the theme classes of the active skin, also when
 * the skin changes while a picture is loading. A fake theme service supplies the skin's values,
 * and a stubbed `Image` records the created images, so that a test decides when a picture loads or
 * fails. Each test starts with a new subject and a new service; `wear` then puts on a skin and
 * lets the pending work finish.
 */
import { TestBed } from '@angular/core/testing';
import { Subject } from 'rxjs';
import { ThemeService } from '@app/services/theme.service';
import { TopBarService } from './top-bar.service';

/**
 * A timer callback runs after the promise callbacks that are already queued, so the service's
 * awaited steps are done by then.
 */
const settle = () => new Promise((resolve) => setTimeout(resolve));

interface LoadingImage {
  onload: () => void;
  onerror: () => void;
}

describe('TopBarService', () => {
  let active: Subject<string>;
  const theme = { topBg: '', topColor: '', getTopBg: () => Promise.resolve(), getActiveTheme: () => active };
  const images: LoadingImage[] = [];
  let topBar: TopBarService;

  beforeEach(() => {
    images.length = 0;
    active = new Subject();
    vi.stubGlobal('Image', function (this: LoadingImage) {
      images.push(this);
    });
    TestBed.configureTestingModule({ providers: [{ provide: ThemeService, useValue: theme }] });
    topBar = TestBed.inject(TopBarService);
    topBar.setTheme();
  });

  afterEach(() => vi.unstubAllGlobals());

  async function wear(topBg: string, topColor = '') {
    Object.assign(theme, { topBg, topColor });
    active.next('skin');
    await settle();
  }

  it.each([
    ['', '#ffffff', '#ffffff', { 'light-theme-top': false, 'dark-theme-top': true }],
    [
      'assets/top.png',
      '#000000',
      `url("${document.baseURI}assets/top.png")`,
      { 'light-theme-top': true, 'dark-theme-top': false },
    ],
    ['', '#123456', '#ffffff', { theme: true, 'light-theme-top': false, 'dark-theme-top': false }],
  ])('paints "%s" with %s', async (picture, colour, background, classes) => {
    await wear(picture, colour);
    expect(topBar.background).toContain(background);
    expect(topBar.selectedTheme).toMatchObject(classes);
  });

  it('waits until an image from the web is loaded, and stays white if loading fails', async () => {
    await wear('http://a.example/1.png');
    images[0].onerror();
    await settle();
    expect(topBar.background).toBe('#ffffff');
    await wear('http://a.example/2.png');
    await wear('http://a.example/3.png');
    // The newer picture finishes first, and the late 2.png must not replace it. The failed picture
    // was `images[0]`, so 2.png is `images[1]`.
    images[2].onload();
    images[1].onload();
    await settle();
    expect(topBar.background).toContain('3.png');
  });
});
