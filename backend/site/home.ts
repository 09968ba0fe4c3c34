import type { Site } from './site';
import type { Row } from './table';

/** What a user chose in one project, as ids of the app catalogue joined by ",". */
export interface AppChoice extends Row {
  userId: number;
  projectId: number;
  /** The apps picked on the apps tab. */
  appModuleType?: string;
  /** The cards of the home page. */
  appHomeModule?: string;
}

/** The carousel of a project's home page. */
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

/** The cards of somebody who has not chosen yet. */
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
