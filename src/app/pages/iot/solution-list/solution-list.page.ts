import { Component, OnInit, inject } from '@angular/core';
import { AppInfo } from '@app/services/app-info';
import { ignoreRejection } from '@app/services/request/ignore-rejection';
import { UserService } from '@app/services/user.service';

@Component({
  selector: 'app-solution-list',
  templateUrl: 'solution-list.page.html',
  styleUrl: 'solution-list.page.scss',
  standalone: false,
})
export class SolutionListPage implements OnInit {
  banner = '';
  /** Undefined while loading. */
  solutions?: AppInfo[];
  private readonly userService = inject(UserService);

  ngOnInit(): void {
    this.userService
      .getAppInfo({ typeCode: 'IOTBANNER' })
      .pipe(ignoreRejection)
      .subscribe(([info]) => (this.banner = info?.content ?? ''));
    this.loadSolutions();
  }

  loadSolutions(): void {
    this.solutions = undefined;
    this.userService
      .getAppInfoList({ typeCode: 'IOT' })
      .subscribe((entries) => (this.solutions = entries.filter(({ typeCode }) => typeCode)));
  }
}
