import { Component, OnInit, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { AppInfo, newsParentId } from '../../../services/app-info';
import { UserService } from '../../../services/user.service';

@Component({ selector: 'app-news-detail', templateUrl: 'news-detail.page.html', standalone: false })
export class NewsDetailPage implements OnInit {
  news: AppInfo = {};
  private readonly key = Number(inject(ActivatedRoute).snapshot.paramMap.get('key'));
  private readonly userService = inject(UserService);

  ngOnInit(): void {
    this.userService.getAppInfo({ id: this.key, parentId: newsParentId }).subscribe(([news = {}]) => (this.news = news));
  }
}
