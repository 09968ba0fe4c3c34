import { DestroyRef, ElementRef, Injectable, inject } from '@angular/core';
import { CommonService } from './common.service';

/** Screens that hold what their user has not saved yet: what opens by itself opens over them, not in their place. */
@Injectable({ providedIn: 'root' })
export class OpenWorkService {
  private screens = 0;

  get exists(): boolean {
    return this.screens > 0;
  }

  begin(): () => void {
    this.screens++;
    return () => this.screens--;
  }
}

/** Called by a screen as it is made. Its work belongs to the project in which it was begun, whatever is opened over it. */
export function keepOpenWork(): void {
  const commonService = inject(CommonService);
  const { projectId: id, projectName, isNfcCheck } = commonService;
  inject(DestroyRef).onDestroy(inject(OpenWorkService).begin());
  inject<ElementRef<HTMLElement>>(ElementRef).nativeElement.addEventListener('ionViewWillEnter', () => {
    if (!id || id === commonService.projectId) return;
    commonService.setProject({ id, projectName, isNfcCheck });
    commonService.loadSetPermission();
  });
}
