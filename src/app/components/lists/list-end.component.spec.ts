import { TestBed } from '@angular/core/testing';
import { IonContent } from '@ionic/angular';
import { NEVER } from 'rxjs';
import { ListEndComponent } from './list-end.component';
import { ListsModule } from './lists.module';
import { PagedList } from './paged-list';

afterEach(() => vi.unstubAllGlobals());

it('The end of a list watches nothing when its screen is left at once', async () => {
  const watcher = vi.fn();
  vi.stubGlobal('IntersectionObserver', watcher);
  const content = { getScrollElement: () => Promise.resolve(document.body) };
  TestBed.configureTestingModule({ imports: [ListsModule], providers: [{ provide: IonContent, useValue: content }] });
  const end = TestBed.createComponent(ListEndComponent);
  end.componentRef.setInput('list', new PagedList({ load: () => NEVER }));
  end.detectChanges();
  end.destroy();
  await new Promise((resolve) => setTimeout(resolve));
  expect(watcher).not.toHaveBeenCalled();
});
