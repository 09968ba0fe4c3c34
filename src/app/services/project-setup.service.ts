import { Injectable } from '@angular/core';
import { of } from 'rxjs';
import { BackendService } from './request/backend.service';
import { record } from './request/readers';

type Slot = 1 | 2 | 3 | 4 | 5 | 6;

/** The pictures of a project's carousel; an empty slot holds an empty text, null or nothing. */
export type BackgroundMap = { [S in Slot as `img${S}`]?: string | null } & { id?: number; setType?: number; projectId?: number };

@Injectable({ providedIn: 'root' })
export class ProjectSetupService extends BackendService {
  readonly savePhoto = this.order<BackgroundMap>('baseUrl2', '/background/map/saveBackgroundMap/{projectId}', {
    failed: 'throw',
  });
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

const pictureKeys = ['img1', 'img2', 'img3', 'img4', 'img5', 'img6'] as const;

/** The addresses of a carousel's six pictures, with an empty text for an empty slot. */
export const readPictures = (record: BackgroundMap = {}): string[] => pictureKeys.map((key) => record[key] ?? '');
export const writePictures = (addresses: string[]): BackgroundMap =>
  Object.fromEntries(pictureKeys.map((key, index) => [key, addresses[index]]));
