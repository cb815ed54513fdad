import { Directive, effect, untracked, viewChild } from '@angular/core';
import { TextboxControlValueAccessorDirective } from '../field/textbox-control-value-accessor.directive';
import type { GeoPlace } from './geo-settings';
import { PlaceSearchComponent } from './place-search.component';

/** The base of the two place searches in this folder. It clears the field's text when the form removes the place. */
@Directive()
export abstract class PlaceFieldDirective extends TextboxControlValueAccessorDirective<GeoPlace | null, string> {
  private readonly search = viewChild(PlaceSearchComponent);
  private holdsPlace = false;

  constructor() {
    super();
    effect(() => {
      const value = this.value();
      // Clear the text only if the form has removed a place. While the member is typing, this field emits null itself,
      // and the form passes that null back.
      if (value === null && this.holdsPlace) untracked(this.search)?.locationInput.set('');
      this.holdsPlace = !!value;
    });
  }

  protected override report(place: GeoPlace | null): void {
    this.holdsPlace = !!place;
    super.report(place);
  }
}
