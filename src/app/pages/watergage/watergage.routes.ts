/*
 * Loads the range history lazily; its path needs both parameters.
 */
import { screens } from '@app/screen';

export const watergageRoutes = screens('watergage', {
  'historical-standard/:id/:deviceType': () =>
    import('./historical-standard/historical-standard.module').then((m) => m.HistoricalStandardPageModule),
});
