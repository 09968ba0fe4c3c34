import type { Site } from './site';
import type { Row } from './table';

export interface CertifiedProduct extends Row {
  /** Code on the label: five digits and two letters, twice. */
  code: string;
  deptName: string;
  /** Category, product and model, separated by ">". */
  productName: string;
  sellArea: string;
  fTableType: string;
  productTime: string;
  checker: string;
  productSerial: string;
  moveUnit: string;
  batchNumber: string;
  bargainNumber: string;
  /** 1 if the record names the destination of the product; otherwise, it names a dealer. */
  saleSort: number;
  flowArea: string;
  businessmanInfo: string;
  goodsReachDate: string;
}

const products = [
  ['12345AA67890AA', '手提式灭火器>手提式干粉灭火器>MFZ/ABC4', '泰固消防器材有限公司'],
  ['12345AA67891AA', '火灾探测报警产品>点型感烟火灾探测器>JTY-GD-930&amp;B', '海安电子有限公司'],
  ['12345AA67892AA', '消防应急照明产品>消防应急照明灯具>YJ-ZFZC-E3W', '华信照明有限公司'],
] as const;

export function addProducts(site: Site): void {
  products.forEach(([code, productName, deptName], index) => {
    const product = {
      code,
      productName,
      deptName,
      sellArea: '东海省',
      fTableType: '销售流向表',
      productTime: '2024-03-12',
      checker: '周海燕',
      productSerial: `CP2024${index + 101}`,
      moveUnit: '澜湾物业消防服务有限公司',
      batchNumber: `P2403${index + 1}`,
      bargainNumber: `HT-2024-${index + 31}`,
      saleSort: index === 0 ? 1 : 2,
      flowArea: '东海省澜州市滨江区',
      businessmanInfo: '澜州安顺消防设备经营部',
      goodsReachDate: '2024-04-02',
    };
    site.products.add(product);
    // A label can be valid for several products.
    if (index === 2) site.products.add({ ...product, productName: productName.replace('E3W', 'E5W') });
  });
}
