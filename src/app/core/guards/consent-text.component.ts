import { Component } from '@angular/core';

/** The text to which a member consents. It is a legal text, so it is in English for everybody. */
@Component({
  selector: 'p[appConsentText]',
  template: `
    By Clicking "I agree", you explicitly consent to the transfer of your personal data to the United States. Your
    consent to ongoing international transfers can be withdrawn at any time using the contact mechanisms set out in our
    privacy policy. You should know that the United States' laws may not provide the same level of protection as the
    laws of your home jurisdictions.
  `,
})
export class ConsentTextComponent {}
