/*
 * Shows the apps on offer and opens the one the user taps. The drag service supplies the user's
 * navigation entries and handles the opening.
 */
import { Component, OnInit, inject } from '@angular/core';
import { offeredApps } from '@app/services/app-catalogue';
import { DragService } from '@app/services/drag.service';

@Component({ selector: 'app-all-app', templateUrl: 'all-app.page.html', styleUrl: 'all-app.page.scss', standalone: false })
export class AllAppPage implements OnInit {
  /**
   * Stays empty until `loadNavs` delivers, so the template must cope with an empty list.
   */
  navs: number[] = [];
  readonly commonApps = [14, 16, 17, 23];
  readonly solutions = offeredApps;
  private readonly dragService = inject(DragService);

  ngOnInit(): void {
    this.dragService.loadNavs().subscribe((navs) => (this.navs = navs));
  }

  open(id: number): void {
    void this.dragService.gotoPage(id);
  }
}
