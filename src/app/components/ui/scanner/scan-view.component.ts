/*
 * Holds no scanning logic: the surrounding screen passes in the state, reacts to the outputs and
 * uses the video element.
 */
import { Component, ElementRef, ViewChild, input, output } from '@angular/core';
import { addIcons } from 'ionicons';
import { flashlight } from 'ionicons/icons';

addIcons({ flashlight });

/** Camera picture with a frame for the QR code. */
@Component({
  selector: 'app-scan-view',
  templateUrl: 'scan-view.component.html',
  styleUrl: 'scan-view.component.scss',
  standalone: false,
})
export class ScanViewComponent {
  readonly ready = input.required<boolean>();
  readonly lit = input.required<boolean>();
  readonly busy = input(false);
  readonly light = output();
  readonly leave = output();
  /**
   * Static, so that `ScannerPage` can already pass the element to the scanner in
   * `ionViewWillEnter`.
   */
  @ViewChild('camera', { static: true }) readonly camera!: ElementRef<HTMLVideoElement>;
}
