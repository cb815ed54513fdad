import { Component } from '@angular/core';
import { RouterLink } from '@angular/router';
import { environment } from '#environment';
import { LogoComponent } from '#core/icons/logo.component';

/** The terms and conditions, in English for everybody. The wording is a draft for the operator to review. */
@Component({
  selector: 'app-terms-and-conditions',
  imports: [LogoComponent, RouterLink],
  templateUrl: './terms-and-conditions.component.html',
  styleUrl: './legal.css',
  host: { class: 'page', lang: 'en' },
})
export class TermsAndConditionsComponent {
  protected readonly operator = environment;
}
