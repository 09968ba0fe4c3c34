/*
 * Declares the display pipes and exports them together, so one import makes them available to a
 * module's templates.
 */
import { NgModule } from '@angular/core';
import { FireEyePipe } from './fire-eye.pipe';
import { MessageImgPipe, MessageTypePipe } from './message.pipes';
import { MonthTypePipe } from './month-type.pipe';
import { NavbarPipe } from './navbar.pipe';
import { SmokeDetectorPipe } from './smoke-detector.pipe';
import { StatusPipe } from './status.pipe';
import { WatergagePipe } from './watergage.pipe';

/**
 * Used for both declarations and exports, so a new pipe needs only one entry.
 */
const pipes = [
  FireEyePipe,
  MessageImgPipe,
  MessageTypePipe,
  MonthTypePipe,
  NavbarPipe,
  SmokeDetectorPipe,
  StatusPipe,
  WatergagePipe,
];

@NgModule({ declarations: pipes, exports: pipes })
export class PipesModule {}
