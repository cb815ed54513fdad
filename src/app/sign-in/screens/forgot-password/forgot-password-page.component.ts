import { Component, inject } from '@angular/core';
import { RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { AuthService } from '#core/session/auth.service';
import { ForgotPasswordComponent } from './forgot-password.component';
import { EntryPageComponent } from '../../widgets/page-frame/entry-page.component';

@Component({
  selector: 'app-forgot-password',
  imports: [EntryPageComponent, ForgotPasswordComponent, RouterLink, TranslatePipe],
  template: `
    <app-entry-page>
      <h1 class="visually-hidden">{{ 'login.forgotPassword' | translate }}</h1>
      <lib-forgot-password loginRoute="/login" />
      <a [routerLink]="signUpPage">{{ 'login.registerFree' | translate }}</a>
    </app-entry-page>
  `,
  styles: 'a { margin-block: calc(-1 * var(--s3)); padding-block: var(--s3); }',
})
export class ForgotPasswordPageComponent {
  protected readonly signUpPage = inject(AuthService).signUpPage();
}
