import { Injectable } from '@angular/core';
import { of } from 'rxjs';
import { BackendService } from './request/backend.service';
import { record } from './request/readers';

export const pictureSlots = ['img1', 'img2', 'img3', 'img4', 'img5', 'img6'] as const;
export type Slot = (typeof pictureSlots)[number];

/** The images of a project's carousel. Empty slots are missing or ''. */
export type BackgroundMap = Partial<Record<Slot, string>> & { id?: number; setType?: number; projectId?: number };

@Injectable({ providedIn: 'root' })
export class ProjectSetupService extends BackendService {
  readonly savePhoto = this.order<BackgroundMap>('baseUrl2', '/background/map/saveBackgroundMap/{projectId}');
  private readonly findBackgroundMap = this.operation(
    'baseUrl2',
    '/background/map/findBackgroundMap/{projectId}',
    record<BackgroundMap, void>('obj'),
    { failed: 'throw' },
  );

  findPhotoData() {
    return this.state.projectId ? this.findBackgroundMap() : of(undefined);
  }
}
