import { Component } from '@angular/core';
import { RouterLink } from '@angular/router';
import { environment } from '#environment';
import { LogoComponent } from '#core/icons/logo.component';

/** The privacy policy, in English for everybody. The wording is a draft for the operator to review. */
@Component({
  selector: 'app-privacy-policy',
  imports: [LogoComponent, RouterLink],
  templateUrl: './privacy-policy.component.html',
  styleUrl: './legal.css',
  host: { class: 'page', lang: 'en' },
})
export class PrivacyPolicyComponent {
  protected readonly operator = environment;
}
