import { Component, inject } from '@angular/core';
import { BrowserService } from '@app/platform/browser';
import { environment } from '../../../environments/environment';

/** Manual for the wireless sensor of water pressure, water level and immersion. */
@Component({
  selector: 'app-instruction-manual',
  templateUrl: 'instruction-manual.page.html',
  styleUrl: 'instruction-manual.page.scss',
  standalone: false,
})
export class InstructionManualPage {
  readonly siteName = new URL(environment.makerWebsite).host;
  readonly phone = environment.makerPhone;
  readonly steps = [
    { name: '正常状态', text: '终端平时处于休眠状态，显示屏熄灭，按设定的周期自动采集并上报数据。' },
    { name: '开机', text: '将磁棒贴近面板上的磁感应点并保持 3 秒，显示屏亮起后移开，终端开始搜索网络。' },
    { name: '查看状态', text: '将磁棒贴近磁感应点 1 秒后移开，显示屏依次显示当前数值、信号强度和电池电量，10 秒后自动熄灭。' },
    { name: '手动上报', text: '将磁棒贴近磁感应点并保持 5 秒，运行指示灯快速闪烁后移开，终端立即上报一次数据。' },
    { name: '关机', text: '将磁棒贴近磁感应点并保持 10 秒，显示屏显示“OFF”后移开，终端停止工作。' },
  ];
  private readonly browser = inject(BrowserService);

  jumpUrl(): void {
    void this.browser.openInApp(environment.makerWebsite);
  }
}
