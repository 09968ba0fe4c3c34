import type { Site } from './site';
import type { Row } from './table';

/** Apps and cards that a user selected in a project. Both fields are comma-separated app IDs. */
export interface AppChoice extends Row {
  userId: number;
  projectId: number;
  /** Apps on the apps tab. */
  appModuleType?: string;
  /** Cards on the home page. */
  appHomeModule?: string;
}

/** Carousel pictures on a project's home page. */
export interface BackgroundMap extends Row {
  projectId: number;
  setType: number;
  img1: string;
  img2: string;
  img3: string;
  img4: string;
  img5: string;
  img6: string;
}

/** Default cards on the home page. */
export const firstHomeModules = '1,15,29,13,14,21,4,10,11,9,8,28,20,31';

export function addHome(site: Site): void {
  const [first, second] = site.projects.all;
  const picture = (scene: string) => `{files}/carousel/${scene}.svg`;
  const none = { img4: '', img5: '', img6: '', setType: 2 };
  site.backgroundMaps.add({
    projectId: first.id,
    img1: picture('towers'),
    img2: picture('patrol'),
    img3: picture('control'),
    ...none,
  });
  site.backgroundMaps.add({ projectId: second.id, img1: picture('campus'), img2: picture('patrol'), img3: '', ...none });
}
