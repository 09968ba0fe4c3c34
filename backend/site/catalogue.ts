/*
 * Fills a site with its device systems, device types, possible faults and check items, all
 * expanded from compact text lines. addCatalogue adds a row for each system first, because the
 * device rows below it store the system's id as parentId. Each new device row is then handed to
 * two helpers, which split the fault and check texts and add rows that point back to the device
 * type. Work orders later select check items by device type, checkAction and periodType.
 */
import type { Row } from './table';
import type { Site } from './site';

/** Codes for kinds of devices. `plain` devices have no sensor. */
export const kinds = {
  plain: 1,
  waterGauge: 2,
  waterLeak: 3,
  fireAlarmHost: 4,
  earlyWarning: 5,
  fireEye: 6,
  hydrant: 8,
  electricalFire: 10,
  waterTank: 13,
  doubleWaterGauge: 14,
  smoke: 19,
  acousto: 20,
} as const;

/** A device type, or with `parentId` 0 a device system. Limits are in 1/100 of the unit. */
export interface DeviceType extends Row {
  parentId: number;
  deviceSysName: string;
  deviceName: string;
  /**
   * One of the codes in kinds. System rows have the code for plain as well, so parentId is what
   * tells a system from a device type.
   */
  deviceType: number;
  pinYinInitials: string;
  unit?: string;
  /**
   * Whole numbers in hundredths: 15 with the unit MPa means 0.15 MPa, and 120 means 1.2 MPa.
   */
  minValue?: number;
  maxValue?: number;
  /**
   * Second pair of limits, set for the double water gauge, whose two ends have different ranges.
   */
  minValue2?: number;
  maxValue2?: number;
}

export interface FaultType extends Row {
  deviceTypeId: number;
  faultType: string;
  repairProposal: string;
}

/** `checkType`: 0 normal or fault, 1 measured value, 2 count, 3 fault description. */
export interface CheckItem extends Row {
  deviceTypeId: number;
  /** Type of the tasks that contain this item; null for all. */
  periodType: number | null;
  /** 1 patrol, 2 check, 3 maintenance. */
  checkAction: number;
  checkType: number;
  checkName: string;
  checkSpecification: string;
  unit?: string;
  /**
   * Also in hundredths. Generated answers are drawn between these limits and then divided by 100,
   * so 40 to 120 gives values from 0.4 to 1.2.
   */
  minValue?: number;
  maxValue?: number;
}

type Measure = Pick<DeviceType, 'unit' | 'minValue' | 'maxValue' | 'minValue2' | 'maxValue2'>;
/** Checks have the form "name:standard", separated by ";". Faults are also separated by ";". */
type TypeLine = [name: string, initials: string, checks: string, faults: string, kind?: number, measure?: Measure];

/**
 * Shared by several lines. addCatalogue spreads it into each row, so the rows hold their own
 * copies of the limits.
 */
const pressure: Measure = { unit: 'MPa', minValue: 15, maxValue: 120 };

/**
 * The separators are the ASCII characters ":" and ";". A further ":" inside a standard would cut
 * off the text after it, while full-width punctuation does no harm. Device names are also the keys
 * of measuredChecks, so renaming a device in one place alone silently drops its measured item.
 */
const systems: Record<string, TypeLine[]> = {
  火灾自动报警系统: [
    ['点型感烟火灾探测器', 'DXGY', '外观:无破损、无遮挡;指示灯:巡检灯闪烁正常', '误报;污染;离线;底座松动'],
    ['点型感温火灾探测器', 'DXGW', '外观:无破损、无遮挡;指示灯:巡检灯闪烁正常', '误报;离线;底座松动'],
    ['手动火灾报警按钮', 'SDHZ', '外观:面板完好、标识清晰;周边:无遮挡、便于操作', '面板破损;按钮失效;标识缺失'],
    [
      '火灾报警控制器',
      'HZBJ',
      '主备电:主电、备电工作正常;显示:无火警、无故障显示',
      '备电故障;打印机缺纸;回路故障',
      kinds.fireAlarmHost,
    ],
    ['极早期空气采样探测器', 'JZQK', '气流:气流值在正常范围;管路:采样管路无破损', '气流异常;滤芯堵塞', kinds.earlyWarning],
    ['消防电话分机', 'XFDH', '通话:与控制室通话清晰;外观:无破损', '无声音;线路故障'],
  ],
  消火栓系统: [
    ['室内消火栓', 'SNXH', '箱体:箱门开启灵活、标识清晰;配件:水带、水枪、接口齐全', '水带缺失;水枪缺失;阀门渗漏;箱门损坏'],
    ['消防软管卷盘', 'XFRG', '软管:无老化、无破损;阀门:开关灵活', '软管老化;阀门渗漏'],
    ['消火栓泵', 'XHSB', '控制柜:处于自动状态;外观:无锈蚀、无渗漏', '控制柜手动状态;轴封渗漏;无法启动'],
  ],
  自动喷水灭火系统: [
    ['洒水喷头', 'SSPT', '外观:无遮挡、无悬挂物;间距:周边无新增隔断', '喷头遮挡;喷头渗漏;喷头损坏'],
    ['湿式报警阀组', 'SSBJ', '阀门:前后控制阀常开;压力:压力表指示正常', '压力开关故障;水力警铃不响;阀门关闭'],
    ['末端试水装置', 'MDSS', '压力:压力表读数正常;外观:无渗漏', '压力不足;阀门渗漏'],
    ['喷淋泵', 'PLB', '控制柜:处于自动状态;外观:无锈蚀、无渗漏', '控制柜手动状态;轴封渗漏;无法启动'],
  ],
  防烟排烟系统: [
    ['加压送风口', 'JYSF', '外观:无遮挡、无破损;开启:手动开启灵活', '执行机构故障;风口遮挡'],
    ['排烟风机', 'PYFJ', '控制柜:处于自动状态;外观:皮带、叶轮正常', '无法启动;皮带松动;控制柜手动状态'],
    ['排烟防火阀', 'PYFH', '状态:处于开启状态;标识:清晰', '执行机构故障;误动作'],
  ],
  防火分隔设施: [
    ['常闭式防火门', 'CBSF', '闭门器:自行关闭严密;门扇:无破损、无变形', '闭门器损坏;门扇变形;常开'],
    ['防火卷帘', 'FHJL', '下方:无堆放物品;按钮:手动升降正常', '下方堆物;升降卡阻;控制器故障'],
  ],
  应急照明和疏散指示系统: [
    ['应急照明灯', 'YJZM', '试验:按下试验按钮灯亮;外观:安装牢固', '灯不亮;电池失效;安装松动'],
    ['安全出口标志灯', 'AQCK', '亮度:常亮、清晰;遮挡:无遮挡', '灯不亮;指示方向错误;遮挡'],
  ],
  灭火器材: [
    ['手提式干粉灭火器', 'STSG', '压力:指针在绿区;外观:喷管、铅封完好', '压力不足;超过有效期;铅封缺失;缺失'],
    ['二氧化碳灭火器', 'EYHT', '重量:称重符合要求;外观:喷筒、铅封完好', '重量不足;超过有效期'],
    ['推车式干粉灭火器', 'TCSG', '压力:指针在绿区;外观:车轮、喷管完好', '压力不足;喷管老化'],
  ],
  气体灭火系统: [['七氟丙烷灭火装置', 'QFBW', '压力:压力表在绿区;瓶组:无锈蚀、铅封完好', '压力不足;控制盘故障;瓶组锈蚀']],
  物联网监测设备: [
    ['水压监测终端', 'SYJC', '外观:安装牢固、无渗漏;数据:与现场压力表一致', '离线;电量低;压力偏差', kinds.waterGauge, pressure],
    [
      '双端水压监测终端',
      'SDSY',
      '外观:安装牢固、无渗漏;数据:两端压力一致',
      '离线;电量低;压力偏差',
      kinds.doubleWaterGauge,
      { ...pressure, minValue2: 10, maxValue2: 80 },
    ],
    [
      '液位监测终端',
      'YWJC',
      '外观:安装牢固;数据:与现场液位一致',
      '离线;电量低;液位偏差',
      kinds.waterTank,
      { unit: 'm', minValue: 180, maxValue: 420 },
    ],
    ['水浸传感器', 'SJCG', '外观:探头清洁、位置正确;试验:报警正常', '离线;电量低;传感器故障', kinds.waterLeak],
    ['智能烟感探测器', 'ZNYG', '外观:无遮挡、无破损;试验:报警正常', '离线;电量低;传感器故障', kinds.smoke],
    ['智能消火栓', 'ZNXH', '外观:无碰撞、无渗漏;标识:清晰', '离线;撞击损坏;漏水', kinds.hydrant, pressure],
    ['电气火灾监控探测器', 'DQHZ', '显示:剩余电流、温度正常;接线:牢固', '离线;剩余电流超限;温度超限', kinds.electricalFire],
    ['火眼摄像机', 'HYSX', '画面:清晰、无遮挡;位置:角度正确', '离线;画面遮挡;镜头污染', kinds.fireEye],
    ['声光报警器', 'SGBJ', '试验:声光正常;外观:安装牢固', '离线;无声;灯不亮', kinds.acousto],
  ],
};

/** Additional check items that need a number. */
const measuredChecks: Record<string, Partial<CheckItem> & Pick<CheckItem, 'checkName' | 'checkType'>> = {
  湿式报警阀组: { checkName: '系统侧压力', checkType: 1, unit: 'MPa', minValue: 40, maxValue: 120 },
  末端试水装置: { checkName: '末端压力', checkType: 1, unit: 'MPa', minValue: 5, maxValue: 60 },
  消火栓泵: { checkName: '出口压力', checkType: 1, unit: 'MPa', minValue: 50, maxValue: 160 },
  室内消火栓: { checkName: '水带数量', checkType: 2 },
  手提式干粉灭火器: { checkName: '灭火器数量', checkType: 2 },
};

export function addCatalogue(site: Site): void {
  for (const [name, lines] of Object.entries(systems)) {
    // The row must exist before the loop over its devices, which needs the id that add returns.
    const system = site.deviceTypes.add({
      parentId: 0,
      deviceSysName: name,
      deviceName: name,
      deviceType: kinds.plain,
      pinYinInitials: '',
    });
    // Most lines stop after the faults. Their kind then falls back to plain, and spreading the
    // undefined measure adds no limits to the row.
    for (const [deviceSysName, pinYinInitials, checks, faults, deviceType = kinds.plain, measure] of lines) {
      const type = site.deviceTypes.add({
        parentId: system.id,
        deviceSysName,
        deviceName: deviceSysName,
        deviceType,
        pinYinInitials,
        ...measure,
      });
      // For the first smoke detector line, four fault names give four rows. Its two checks give
      // two items, and the three general ones added for each device type bring that to five.
      addFaultTypes(site, type, faults.split(';'));
      addCheckItems(site, type, checks.split(';'));
    }
  }
}

function addFaultTypes(site: Site, type: DeviceType, names: string[]): void {
  for (const faultType of names) {
    site.faultTypes.add({ deviceTypeId: type.id, faultType, repairProposal: `检查${type.deviceName}，排除“${faultType}”后复测` });
  }
}

/**
 * The defaults describe a patrol item for tasks of any period. The item is spread last, so a
 * periodType or checkAction it brings replaces the default, and an item without a standard keeps
 * the empty text.
 */
function addCheckItems(site: Site, { id: deviceTypeId, deviceName }: DeviceType, checks: string[]): void {
  const add = (item: Partial<CheckItem> & Pick<CheckItem, 'checkName' | 'checkType'>) =>
    site.checkItems.add({ deviceTypeId, periodType: null, checkAction: 1, checkSpecification: '', ...item });
  for (const check of checks) {
    const [checkName, checkSpecification] = check.split(':');
    add({ checkName, checkSpecification, checkType: 0 });
  }
  // The lookup is by device name, and most devices have no entry and get no additional item.
  if (measuredChecks[deviceName]) add(measuredChecks[deviceName]);
  // Keeps the default checkAction 1, so it appears in patrols whose periodType is 0 and in no
  // others.
  add({ checkName: '月度清洁', checkSpecification: '表面清洁、无积尘', checkType: 0, periodType: 0 });
  // The items from the text lines are all patrol items. Without this one and the next, check and
  // maintenance tasks would find no items for a device.
  add({ checkName: '功能测试', checkSpecification: '按规范测试一次，动作正常', checkType: 0, checkAction: 2 });
  add({ checkName: '保养记录', checkSpecification: '完成清洁、紧固、润滑', checkType: 0, checkAction: 3 });
}
