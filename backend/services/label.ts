import { open, type Call, type Routes } from '../routes';
import type { Site } from '../site/site';

const findProducts = (site: Site, code: string) => site.products.where({ code }).map(({ id: _, ...product }) => product);

export const label: Routes = {
  '/other/cccf/findLabelInfoByCode': ({ site, body }: Call<{ code: string }>) => ({ object: findProducts(site, body.code) }),
};

/** An older service for certification labels, which the app uses for some codes. */
export const oldLabel: Routes = {
  'GET /mtMaterialLoc/getLabelInfoByCodeList': open(({ site, tail: code }) => ({ ccfProduct: findProducts(site, code)[0] })),
};
