/*
 * Holds the text and its visibility as two-way models, so a parent can read or set both.
 */
import { Component, NgModule, input, model } from '@angular/core';

/** Password field with a button that shows the password. */
@Component({
  selector: 'app-password-field',
  templateUrl: 'password-field.component.html',
  styleUrl: 'password-field.component.scss',
  standalone: false,
})
export class PasswordFieldComponent {
  readonly password = model('');
  readonly shown = model(false);
  readonly hint = input('请输入密码');
  /**
   * Standard autofill token; a form that asks for an existing password would pass
   * `current-password` instead.
   */
  readonly autocomplete = input('new-password');
}

@NgModule({ declarations: [PasswordFieldComponent], exports: [PasswordFieldComponent] })
export class PasswordFieldModule {}
