/*
 * Loads and saves the carousel images of the current project, whose id goes into both the path and
 * the body.
 */
import { Injectable } from '@angular/core';
import { of } from 'rxjs';
import { BackendService } from './request/backend.service';
import { record } from './request/readers';

export const pictureSlots = ['img1', 'img2', 'img3', 'img4', 'img5', 'img6'] as const;
export type Slot = (typeof pictureSlots)[number];

/** The images of a project's carousel. Empty slots are ''. */
export type BackgroundMap = Record<Slot, string> & {
  /** Undefined until images are saved for the first time. */
  id: number | undefined;
};

@Injectable({ providedIn: 'root' })
export class ProjectSetupService extends BackendService {
  /**
   * The type demands every slot and `id`, because the backend may delete what is left out.
   */
  readonly savePhoto = this.order<BackgroundMap & { setType: 2 }>('baseUrl2', '/background/map/saveBackgroundMap/{projectId}');
  private readonly findBackgroundMap = this.operation(
    'baseUrl2',
    '/background/map/findBackgroundMap/{projectId}',
    record<Partial<BackgroundMap>, void>('obj'),
    { failed: 'throw' },
  );

  /**
   * Emits undefined without a request if there is no project id; failed requests reach the caller
   * as errors.
   */
  findPhotoData() {
    return this.state.projectId ? this.findBackgroundMap() : of(undefined);
  }
}
