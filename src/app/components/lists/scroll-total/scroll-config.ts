import { IonContent } from '@ionic/angular';

export interface ScrollConfig {
  /** Height of a row with its margin in pixels; 0 if unknown. */
  itemHeight: number;
  /** Content area that contains the list. */
  content?: IonContent;
  /** Distances from the screen's lower right corner. */
  bottom?: string;
  right?: string;
}
