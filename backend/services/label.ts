import { open, type Call, type Routes } from '../routes';

/** Certification labels of fire products. */
export const label: Routes = {
  '/other/cccf/findLabelInfoByCode': ({ site, body }: Call<{ code: string }>) => ({
    object: site.products.where({ code: body.code }),
  }),
};

/** The older lookup, which the app asks for at its own address. */
export const oldLabel: Routes = {
  'GET /mtMaterialLoc/getLabelInfoByCodeList': open(({ site, tail: code }) => ({ ccfProduct: site.products.where({ code })[0] })),
};
