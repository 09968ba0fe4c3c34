import { Injectable, Injector, inject } from '@angular/core';
import { NavigationEnd, Router } from '@angular/router';
import { filter, firstValueFrom } from 'rxjs';
import { IntentService } from '@app/platform/intents';
import { CommonService } from '@app/services/common.service';
import { EventsService } from '@app/services/events.service';
import { lastSegment } from '@app/services/scanned-code';
import { SharedWork } from '@app/services/shared-work';

/** A tag that is held to the phone is read repeatedly. Readings within this time in ms count as one. */
const heldTime = 1500;

/** Handles codes from NFC tags and from links that were opened in other apps. */
@Injectable({ providedIn: 'root' })
export class IncomingCodesService {
  private readonly intents = inject(IntentService);
  private readonly commonService = inject(CommonService);
  private readonly eventsService = inject(EventsService);
  private readonly router = inject(Router);
  private readonly injector = inject(Injector);
  private readonly reading = new SharedWork<void>();
  private held = { address: '', until: 0 };

  async getIetent(): Promise<void> {
    this.intents.newAddresses.subscribe((address) => this.receive(address));
    const address = await this.intents.launchAddress();
    if (address && this.areEnabled) await this.start(address);
  }

  private get areEnabled(): boolean {
    return !!this.commonService.projectId && this.commonService.isNfcCheck === 1;
  }

  private receive(address: string): void {
    if (!address || !this.areEnabled || this.isHeld(address)) return;
    // The list of downloaded check points selects the one with this tag.
    if (this.router.url.includes('offline-device')) {
      this.eventsService.observer?.next({ code: lastSegment(address), resolve: () => undefined });
    } else {
      void this.reading.run(address, () => this.start(address));
    }
  }

  /** Whether the same tag was just read. Then it must not open another screen above the first one. */
  private isHeld(address: string): boolean {
    const now = Date.now();
    const isHeld = this.held.address === address && now < this.held.until;
    this.held = { address, until: now + heldTime };
    return isHeld;
  }

  private async start(address: string): Promise<void> {
    // Waits for the first screen, so that the code opens another screen above it.
    if (!this.router.navigated) await firstValueFrom(this.router.events.pipe(filter((event) => event instanceof NavigationEnd)));
    const { CodeDispatcher } = await import('./code-dispatcher');
    await this.injector.get(CodeDispatcher).start(address);
  }
}
