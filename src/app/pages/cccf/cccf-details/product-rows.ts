/*
 * Prepares the product data of a certification label for display: the model is cut out of the
 * product name, and the fields become label and value pairs in a fixed order.
 */
import { CccfProduct } from '@app/services/scan.service';

const entities: [entity: string, sign: string][] = [
  ['&quot;', '"'],
  ['&amp;', '&'],
  ['&#39;', "'"],
  ['&lt;', '<'],
  ['&gt;', '>'],
];

/** Returns the model, which is the last part of the product name, without HTML entities. */
export function manipulationData(productName = ''): string {
  // The cut is made before decoding, so an encoded `&gt;` doesn't split the name. "Valve<br>DN65"
  // gives "DN65"; a name without ">" is kept whole, because -1 + 1 is 0; a name ending in ">"
  // gives a single space.
  const model = productName.slice(productName.lastIndexOf('>') + 1) || ' ';
  // An empty name returns an empty text, not the space from the line above.
  return productName && entities.reduce((text, [entity, sign]) => text.replaceAll(entity, sign), model);
}

const saleSorts = { report: '流向信息上报', dealer: '经销商信息上报' };

/** Returns the labelled details of a product. */
export function rowsOf(product: CccfProduct, standard: string): [label: string, value: unknown][] {
  // Pairs keep their order and allow a label to occur twice, which object keys would not. A sale
  // sort of 1 or "1" selects the first text; anything else, even a missing value, selects the
  // dealer text.
  return [
    ['标志明码', product.code],
    ['生产厂家', product.deptName],
    ['产品名称', product.productName],
    ['销售地区', product.sellArea],
    ['表单类型', product.fTableType],
    ['生产时间', product.productTime],
    ['质检员', product.checker],
    ['产品档案号', product.productSerial],
    ['规格型号', standard],
    ['流向单位', product.moveUnit],
    ['产品批号', product.batchNumber],
    ['合同号', product.bargainNumber],
    ['销售类别', Number(product.saleSort) === 1 ? saleSorts.report : saleSorts.dealer],
    ['流向地区', product.flowArea],
    ['经销商信息', product.businessmanInfo],
    ['到达日期', product.goodsReachDate],
    ['生产厂家', product.deptName],
  ];
}
