import { Directive, OnInit, inject } from '@angular/core';
import { finalize } from 'rxjs';
import { UserService } from '@app/services/user.service';

/** A text that the backend's editors maintain, under the title that they gave it. */
@Directive()
export abstract class InfoPage implements OnInit {
  /** Until there is one of the editors. */
  abstract title: string;
  protected abstract readonly typeCode: string;
  content = '';
  isLoading = true;
  private readonly userService = inject(UserService);

  ngOnInit(): void {
    this.userService
      .getAppInfo({ typeCode: this.typeCode })
      .pipe(finalize(() => (this.isLoading = false)))
      .subscribe(([item]) => {
        this.content = item?.content ?? '';
        this.title = item?.title || this.title;
      });
  }
}
