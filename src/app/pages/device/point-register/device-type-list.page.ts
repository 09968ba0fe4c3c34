/*
 * Loads device types in groups and closes the modal with the row that the user picks. A load with
 * a search text also records the text in the key-value store, from which the next opening rebuilds
 * the history and the frequent searches. A new load cancels the previous one, so that an older
 * reply can't replace a newer one. Recording waits until the stored searches have been read, as it
 * would otherwise overwrite them with the new text alone.
 */
import { Component, ElementRef, OnInit, inject } from '@angular/core';
import { Subscription } from 'rxjs';
import { KeyValueStore } from '@app/platform/key-value-store';
import { DeviceTypeGroup } from '@app/services/device';
import { DeviceService } from '@app/services/device.service';
import { OverlayService } from '@app/services/overlay.service';
import { isMissing } from '@app/services/request/readers';
import { commonNames, rankSearches } from './frequent-searches';

export type DeviceTypeRow = DeviceTypeGroup['child'][number];

export interface DeviceTypeChoice {
  /** Empty if the user selected none. */
  dismissed: DeviceTypeRow | '';
}

/** Modal to select a device type, grouped by first letter. */
@Component({
  selector: 'app-device-list',
  templateUrl: 'device-type-list.page.html',
  styleUrl: 'device-type-list.page.scss',
  standalone: false,
})
export class DeviceTypeListPage implements OnInit {
  readonly letters = [...'ABCDEFGHIJKLMNOPQRSTUVWXYZ'];
  text = '';
  /** Undefined while loading. */
  groups?: DeviceTypeGroup[];
  hot = commonNames;
  history: string[] = [];
  isSearching = false;
  /** Whether previous searches are shown, until the user enters a search text. */
  offersHistory = true;
  /** All searches including duplicates, newest first. */
  private searches: string[] = [];
  private loading?: Subscription;
  private recalled?: Promise<void>;
  private readonly deviceService = inject(DeviceService);
  private readonly store = inject(KeyValueStore);
  private readonly overlays = inject(OverlayService);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  get isLoading(): boolean {
    // Before the first load, `loading` is undefined, which the comparison with false also reports
    // as not loading.
    return this.loading?.closed === false;
  }

  ngOnInit(): void {
    this.load();
    // Because of the catch, `recalled` doesn't reject, so remember() can still go on after a
    // failed read.
    this.recalled = this.recall().catch(() => console.warn('The former searches cannot be read'));
  }

  openSearch(): void {
    this.isSearching = true;
    // Otherwise a reply that is still on its way would fill the emptied list again.
    this.loading?.unsubscribe();
    this.groups = [];
  }

  search(): void {
    this.offersHistory = false;
    this.load();
  }

  searchFor(text: string): void {
    this.text = text;
    this.load();
  }

  forget(): void {
    if (!this.history.length) return;
    this.history = [];
    this.searches = [];
    void this.store.remove('historyRecord');
  }

  showLetter(letter: string): void {
    this.host.querySelector(`[data-letter="${letter}"]`)?.scrollIntoView({ block: 'start' });
  }

  choose(row: DeviceTypeRow | ''): void {
    const choice: DeviceTypeChoice = { dismissed: row };
    void this.overlays.close(choice);
  }

  load(): void {
    const { text: deviceSysName } = this;
    if (deviceSysName) void this.remember(deviceSysName);
    this.loading?.unsubscribe();
    this.loading = this.deviceService.findDeviceTypeOrderPinYin({ deviceSysName, pinYinInitials: '' }).subscribe((groups) => {
      // A missing reply keeps the groups that are on screen; an empty list turns back into
      // undefined.
      if (!isMissing(groups)) this.groups = groups;
      else if (!this.groups?.length) this.groups = undefined;
    });
  }

  private async remember(text: string): Promise<void> {
    await this.recalled;
    // A repeated text keeps its place here but is counted in `searches`. With the history b, a, a
    // second search for a leaves b, a, while `searches` becomes a, b, a; the next opening derives
    // the history a, b from it.
    if (!this.history.includes(text)) this.history = [text, ...this.history];
    this.searches = [text, ...this.searches];
    await this.store.write({ historyRecord: this.searches, hotSearch: this.searches });
  }

  private async recall(): Promise<void> {
    const [record, hot] = await Promise.all([this.store.get<string[]>('historyRecord'), this.store.get<string[]>('hotSearch')]);
    this.searches = record ?? [];
    this.history = [...new Set(this.searches)];
    this.hot = rankSearches(hot ?? []);
  }
}
