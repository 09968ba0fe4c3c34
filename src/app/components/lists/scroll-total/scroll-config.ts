import { IonContent } from '@ionic/angular';

export interface ScrollConfig {
  /** Pixels from one row to the next, 0 while unknown. */
  itemHeight: number;
  /** What is scrolled back to its top. */
  content?: IonContent;
  /** Distances from the screen's lower right corner. */
  bottom?: string;
  right?: string;
}
