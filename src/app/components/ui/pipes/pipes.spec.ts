/*
 * Runs the display pipes through a table of examples with one shared test body. A row holds the
 * pipe class, the arguments of transform and the expected text.
 */
import { PipeTransform } from '@angular/core';
import { FireEyePipe } from './fire-eye.pipe';
import { MessageImgPipe, MessageTypePipe } from './message.pipes';
import { MonthTypePipe } from './month-type.pipe';
import { NavbarPipe } from './navbar.pipe';
import { SmokeDetectorPipe } from './smoke-detector.pipe';
import { StatusPipe } from './status.pipe';
import { WatergagePipe } from './watergage.pipe';

/**
 * Besides known codes, the rows cover missing and unknown ones and codes sent as strings. Zero
 * must count as a value: the gauge shows 0 as '0m', but null as '/'.
 */
const cases: [new () => PipeTransform, unknown[], string][] = [
  [StatusPipe, [1, 'checkPoint'], '故障'],
  [StatusPipe, [4, 'task'], '待审核'],
  [StatusPipe, [-1, 'checkPoint'], ''],
  [StatusPipe, [undefined, 'task'], ''],
  [MonthTypePipe, [2], '已完成'],
  [MonthTypePipe, [4], '未完成'],
  [MonthTypePipe, [undefined], '未完成'],
  [WatergagePipe, [35, 'value', 'MPa'], '0.35MPa'],
  [WatergagePipe, [0, 'value', 'm'], '0m'],
  [WatergagePipe, [null, 'value', 'm'], '/'],
  [WatergagePipe, [5, 'eventType', 2], '漏水'],
  [WatergagePipe, [9, 'eventType', 2], ''],
  [WatergagePipe, [9, 'eventType', 3], '超低'],
  [WatergagePipe, [1, 'eventType', 7], '/'],
  [WatergagePipe, [0, 'monitorStatus', ''], ''],
  [WatergagePipe, [4, 'leakMonitorStatus', ''], '漏水传感器故障'],
  [SmokeDetectorPipe, [21, 1], '离线 已恢复'],
  [SmokeDetectorPipe, [undefined, 1], '正常'],
  [SmokeDetectorPipe, [21, 0], '离线'],
  [SmokeDetectorPipe, [7, 0], ''],
  [FireEyePipe, [8, 'event'], '火焰'],
  [FireEyePipe, [8, 'avatar'], 'assets/img/eye/1.png'],
  [FireEyePipe, [3, 'color'], ''],
  [FireEyePipe, [0, 'recoverStatus'], '未恢复'],
  [MessageTypePipe, ['-3'], '水压通知'],
  [MessageTypePipe, [99], ''],
  [MessageImgPipe, [-2], 'assets/img/messages/news-eye-fire.png'],
  [MessageImgPipe, [14], 'assets/img/messages/news-a3.png'],
  [NavbarPipe, ['4', 'text'], '火警主机'],
  [NavbarPipe, [22, 'svg'], 'assets/img/solveMethod/plan.png'],
  [NavbarPipe, [30, 'text'], ''],
];

describe('display pipes', () => {
  it.each(cases)('%o shows %j as %j', (pipe, args, text) => {
    // The first argument is the value before the pipe sign in a template, and the others are the
    // parameters after the colons.
    const [value, ...others] = args;
    // The pipes are created without Angular, which works only while they need no constructor
    // arguments and inject nothing.
    expect(new pipe().transform(value, ...others)).toBe(text);
  });
});
