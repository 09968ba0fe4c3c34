import { open, type Call, type Routes } from '../routes';

export const label: Routes = {
  '/other/cccf/findLabelInfoByCode': ({ site, body }: Call<{ code: string }>) => ({
    object: site.products.where({ code: body.code }),
  }),
};

/** An older service for certification labels, which the app uses for some codes. */
export const oldLabel: Routes = {
  'GET /mtMaterialLoc/getLabelInfoByCodeList': open(({ site, tail: code }) => ({ ccfProduct: site.products.where({ code })[0] })),
};
