/*
 * Shows pictures in a zoomable Swiper inside an Ionic modal. The slider is built when the modal is
 * about to appear, by which time the inputs are set, and is destroyed together with the component.
 */
import { Component, ElementRef, Input, OnDestroy, ViewChild, inject } from '@angular/core';
import {
  IonButton,
  IonButtons,
  IonContent,
  IonHeader,
  IonTitle,
  IonToolbar,
  ModalController,
  ViewWillEnter,
} from '@ionic/angular';
import { Swiper } from 'swiper';
import { Zoom } from 'swiper/modules';
import type { PreviewImage } from './preview.service';

/** Full-screen viewer for pictures. Loaded on first use, so it does not belong to any module. */
@Component({
  selector: 'app-preview',
  templateUrl: 'preview.component.html',
  styleUrl: 'preview.component.scss',
  imports: [IonButton, IonButtons, IonContent, IonHeader, IonTitle, IonToolbar],
})
export class PreviewComponent implements ViewWillEnter, OnDestroy {
  private readonly modals = inject(ModalController);

  @Input() images: PreviewImage[] = [];
  @Input() index = 0;
  /**
   * Static, so the element must not sit inside a conditional block of the template.
   */
  @ViewChild('slides', { static: true }) private readonly slides!: ElementRef<HTMLElement>;
  private swiper?: Swiper;

  ionViewWillEnter(): void {
    // `index` is read only here, so changing it later does not move the slider.
    this.swiper = new Swiper(this.slides.nativeElement, {
      modules: [Zoom],
      zoom: true,
      spaceBetween: 20,
      initialSlide: this.index,
    });
  }

  ngOnDestroy(): void {
    // The slider is undefined if the component is destroyed before the view was about to enter.
    this.swiper?.destroy();
  }

  urlOf(image: PreviewImage): string {
    return typeof image === 'string' ? image : image.src;
  }

  close(): void {
    void this.modals.dismiss();
  }
}
