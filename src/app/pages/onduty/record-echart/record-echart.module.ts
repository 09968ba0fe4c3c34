import { NgModule } from '@angular/core';
import { ChartModule } from '@app/components/charts/chart.component';
import { RegistryModule } from '@app/components/devices/registry/registry.module';
import { DateFieldModule } from '@app/components/ui/wheel/date-field.component';
import { screenPage } from '@app/screen';
import { RecordEchartPage } from './record-echart.page';

@NgModule({
  declarations: [RecordEchartPage],
  imports: [ChartModule, DateFieldModule, RegistryModule, screenPage(RecordEchartPage)],
})
export class RecordEchartPageModule {}
