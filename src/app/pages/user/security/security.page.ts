/*
 * Shows the account menu with the phone number, read from the signed-in user at each access, so
 * that a changed number appears.
 */
import { Component, inject } from '@angular/core';
import { CommonService } from '@app/services/common.service';

/** Menu of the account settings. */
@Component({ selector: 'app-security', templateUrl: 'security.page.html', standalone: false })
export class SecurityPage {
  private readonly commonService = inject(CommonService);

  get telPhone(): string {
    return this.commonService.user.phone ?? '';
  }
}
