/*
 * Shows a news item with the shared info-detail template, and supplies the query that the base
 * class uses to find it.
 */
import { Component } from '@angular/core';
import { InfoDetailPage } from '@app/components/ui/info-detail/info-detail-page';
import { newsParentId } from '@app/services/app-info';

@Component({
  selector: 'app-news-detail',
  templateUrl: '../../../components/ui/info-detail/info-detail-page.html',
  standalone: false,
})
export class NewsDetailPage extends InfoDetailPage {
  protected query() {
    // The key is text and is converted here, so '12' becomes 12, and a key that is not numeric
    // becomes NaN.
    return { id: Number(this.key), parentId: newsParentId };
  }
}
