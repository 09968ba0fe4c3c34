/*
 * Maps the slider path to its module, loaded on demand.
 */
import { screens } from '@app/screen';

export const sliderRoutes = screens('slider', {
  slider: () => import('./slider.module').then((m) => m.SliderPageModule),
});
