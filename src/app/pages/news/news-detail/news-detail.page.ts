import { Component } from '@angular/core';
import { InfoDetailPage } from '../../../components/pages/info-detail-page';
import { newsParentId } from '../../../services/app-info';

@Component({
  selector: 'app-news-detail',
  templateUrl: '../../../components/pages/info-detail-page.html',
  standalone: false,
})
export class NewsDetailPage extends InfoDetailPage {
  protected query(key: string) {
    return { id: Number(key), parentId: newsParentId };
  }
}
