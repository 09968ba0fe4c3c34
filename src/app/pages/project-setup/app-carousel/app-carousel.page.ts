/*
 * Edits the six slideshow pictures as a single record, which `RecordForm` reads, checks and saves.
 * The picture inputs upload on their own, so `save` first waits for them and submits the form only
 * if none of the pictures got lost meanwhile.
 */
import { Component, OnInit, QueryList, ViewChildren, inject } from '@angular/core';
import { BasePageService } from '@app/services/base-page.service';
import { EventsService } from '@app/services/events.service';
import { RecordForm } from '@app/services/kept/record-form';
import { ProjectSetupService, Slot, pictureSlots } from '@app/services/project-setup.service';
import { CarouselPhotoComponent } from './carousel-photo.component';

/**
 * An `id` of 0 means that there is no stored record yet; it is sent as undefined.
 */
const empty = { img1: '', img2: '', img3: '', img4: '', img5: '', img6: '', id: 0 };

/** Form for the pictures of the slideshow on the home page. */
@Component({
  selector: 'app-app-carousel',
  templateUrl: 'app-carousel.page.html',
  styleUrl: 'app-carousel.page.scss',
  standalone: false,
})
export class AppCarouselPage implements OnInit {
  readonly pictureSlots = pictureSlots;
  @ViewChildren(CarouselPhotoComponent) private readonly photos!: QueryList<CarouselPhotoComponent>;
  private readonly projectSetupService = inject(ProjectSetupService);
  private readonly eventsService = inject(EventsService);
  private readonly basePageService = inject(BasePageService);
  readonly form = new RecordForm('carousel', {
    empty,
    read: () => this.projectSetupService.findPhotoData(),
    findProblem: (pictures) => (pictureSlots.some((slot) => pictures[slot]) ? undefined : '至少上传一张图片'),
    save: ({ id, ...pictures }) => this.projectSetupService.savePhoto({ ...pictures, id: id || undefined, setType: 2 }),
  });

  ngOnInit(): void {
    void this.form.open();
  }

  setAddress(slot: Slot, address = ''): void {
    this.form.value[slot] = address;
  }

  cancel(): void {
    this.basePageService.back();
  }

  async save(): Promise<void> {
    const back = this.basePageService.wayBack();
    // Must be counted before the wait, because a failed upload clears its picture.
    const filled = this.countFilled();
    await Promise.all(this.photos.map(({ upload }) => upload));
    // After a failed upload, the form stays open, so that the user can try again.
    if (this.countFilled() < filled) return;
    const leave = () => {
      this.eventsService.publish('home:changePhoto');
      back();
    };
    await this.form.submit({ done: '保存成功' }, { leave });
  }

  /**
   * Counts the inputs instead of the form's addresses: `imgSrc` is set as soon as a picture is
   * selected, but its address is emitted only after the upload.
   */
  private countFilled(): number {
    return this.photos.filter(({ imgSrc }) => imgSrc).length;
  }
}
