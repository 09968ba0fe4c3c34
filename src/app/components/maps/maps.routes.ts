/*
 * Registers the maps screen, whose module is loaded by dynamic import.
 */
import { screens } from '@app/screen';

export const mapsRoutes = screens('maps', { maps: () => import('./maps.module').then((m) => m.MapsPageModule) });
