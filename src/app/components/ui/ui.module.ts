/*
 * Collects the shared interface parts, so that a module gets them all, together with the common,
 * forms and router directives, from a single import.
 */
import { CommonModule } from '@angular/common';
import { NgModule } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { RouterModule } from '@angular/router';
import {
  IonButton,
  IonButtons,
  IonCheckbox,
  IonContent,
  IonFooter,
  IonIcon,
  IonInput,
  IonItem,
  IonLabel,
  IonList,
  IonMenu,
  IonRadio,
  IonRadioGroup,
  IonRefresher,
  IonRefresherContent,
  IonSearchbar,
  IonTextarea,
  IonTitle,
  IonToggle,
  IonToolbar,
} from '@ionic/angular';
import { accessibility } from './accessibility';
import { HeaderModule } from './header/header.component';
import { PullToRefreshComponent } from './refresher/pull-to-refresh.component';
import { SpinnerComponent } from './spinner/spinner.component';
import { SwipeRowDirective } from './swipe-row.directive';
import { TabDirective, TabListComponent } from './tab-list/tab-list.component';

/**
 * Used for both `imports` and `exports` below, so a part added here reaches the template of
 * `PullToRefreshComponent` as well as the modules that import `UiModule`. `PullToRefreshComponent`
 * itself has to stay out of the list, because Angular doesn't let a module import a component that
 * it declares.
 */
const parts = [
  HeaderModule,
  IonButton,
  IonButtons,
  IonCheckbox,
  IonContent,
  IonFooter,
  IonIcon,
  IonInput,
  IonItem,
  IonLabel,
  IonList,
  IonMenu,
  IonRadio,
  IonRadioGroup,
  IonRefresher,
  IonRefresherContent,
  IonSearchbar,
  IonTextarea,
  IonTitle,
  IonToggle,
  IonToolbar,
  SpinnerComponent,
  SwipeRowDirective,
  TabDirective,
  TabListComponent,
  ...accessibility,
];

/** Angular and Ionic components that most screens use. */
@NgModule({
  declarations: [PullToRefreshComponent],
  imports: parts,
  exports: [CommonModule, FormsModule, PullToRefreshComponent, RouterModule, ...parts],
})
export class UiModule {}
