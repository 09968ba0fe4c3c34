import { Component, OnInit, QueryList, ViewChildren, inject } from '@angular/core';
import { guardWork } from '@app/components/ui/back-button/swipe-back';
import { BasePageService } from '@app/services/base-page.service';
import { EventsService } from '@app/services/events.service';
import { OneAtATime } from '@app/services/one-at-a-time';
import { Orders } from '@app/services/orders';
import { ProjectSetupService, readPictures, writePictures } from '@app/services/project-setup.service';
import { CarouselPhotoComponent } from './carousel-photo.component';

/** Sets the pictures that pass by on the project's home page. */
@Component({
  selector: 'app-app-carousel',
  templateUrl: 'app-carousel.page.html',
  styleUrl: 'app-carousel.page.scss',
  standalone: false,
})
export class AppCarouselPage implements OnInit {
  /** As loaded, and as they are to be saved. */
  loadedAddresses = readPictures();
  addresses = readPictures();
  /** Only now is it known what a save would replace. */
  loaded = false;
  isLost = false;
  readonly saving = new OneAtATime();
  @ViewChildren(CarouselPhotoComponent) private readonly slots!: QueryList<CarouselPhotoComponent>;

  private id = 0;
  private readonly projectSetupService = inject(ProjectSetupService);
  private readonly eventsService = inject(EventsService);
  private readonly basePageService = inject(BasePageService);
  private readonly orders = inject(Orders);

  constructor() {
    guardWork();
  }

  ngOnInit(): void {
    this.loadData();
  }

  loadData(): void {
    this.isLost = false;
    this.projectSetupService.findPhotoData().subscribe({
      next: (stored) => {
        this.loaded = true;
        this.id = stored?.id ?? 0;
        this.loadedAddresses = readPictures(stored);
        this.addresses = [...this.loadedAddresses];
      },
      error: () => (this.isLost = true),
    });
  }

  setAddress(index: number, address = ''): void {
    this.addresses[index] = address;
  }

  cancel(): void {
    this.basePageService.back();
  }

  save(): Promise<void> {
    return this.saving.run(async () => {
      const filled = this.countFilled();
      await Promise.all(this.slots.map(({ upload }) => upload));
      // An upload has failed: the user shall see it, and decide anew.
      if (this.countFilled() < filled) return;
      if (!this.addresses.some(Boolean)) return void this.basePageService.toast({ message: '至少上传一张图片' });
      const back = this.basePageService.wayBack();
      const record = { ...writePictures(this.addresses), setType: 2, ...(this.id && { id: this.id }) };
      if (!(await this.orders.send(this.projectSetupService.savePhoto(record), { done: '保存成功' }))) return;
      // For whoever shows them; home reads them anew by itself.
      this.eventsService.publish('home:changePhoto');
      back();
    });
  }

  private countFilled(): number {
    return this.slots.filter(({ imgSrc }) => imgSrc).length;
  }
}
