import { Component } from '@angular/core';
import { InfoDetailPage } from '../../../components/pages/info-detail-page';

@Component({
  selector: 'app-solution-detail',
  templateUrl: '../../../components/pages/info-detail-page.html',
  standalone: false,
})
export class SolutionDetailPage extends InfoDetailPage {
  protected query(typeCode: string) {
    return { typeCode };
  }
}
