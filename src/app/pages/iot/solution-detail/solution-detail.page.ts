import { Component } from '@angular/core';
import { InfoDetailPage } from '@app/components/ui/info-detail/info-detail-page';

@Component({
  selector: 'app-solution-detail',
  templateUrl: '../../../components/ui/info-detail/info-detail-page.html',
  standalone: false,
})
export class SolutionDetailPage extends InfoDetailPage {
  protected query() {
    return { typeCode: this.key };
  }
}
