/*
 * Pairs a heading with a component class for each card of the gallery. The gallery loops over this
 * array, uses the title as the card's heading and accessible name, and hands the class to
 * `ngComponentOutlet`. A new section needs only an import and an entry here, with no change to the
 * gallery's template.
 */
import type { Type } from '@angular/core';
import { AnimationsSection } from './sections/animations.section';
import { BarsSection } from './sections/bars.section';
import { CardsSection } from './sections/cards.section';
import { ChoicesSection } from './sections/choices.section';
import { CoverSection } from './sections/cover.section';
import { CurvesSection } from './sections/curves.section';
import { DatesSection } from './sections/dates.section';
import { DialogsSection } from './sections/dialogs.section';
import { DropdownsSection } from './sections/dropdowns.section';
import { FlowSection } from './sections/flow.section';
import { FormSection } from './sections/form.section';
import { EditCardSection } from './sections/edit-card.section';
import { LoadersSection } from './sections/loaders.section';
import { PagingSection } from './sections/paging.section';
import { PipesSection } from './sections/pipes.section';
import { PlacesSection } from './sections/places.section';
import { RichTextSection } from './sections/rich-text.section';
import { SmallWidgetsSection } from './sections/small-widgets.section';
import { StepperSection } from './sections/stepper.section';
import { TextFieldsSection } from './sections/text-fields.section';
import { TipsSection } from './sections/tips.section';
import { TooltipSection } from './sections/tooltip.section';
import { WizardSection } from './sections/wizard.section';

/**
 * The order here is the order on the page, and the two groups exist only as comments.
 * `Type<unknown>` lets components without a common base class stand in one list. The outlet passes
 * no inputs, so a section listed here has to work without required ones. The classes are imported
 * statically and the gallery's loop defers nothing, so opening the page creates the sections
 * together, and an error thrown while creating one can disturb the others.
 */
export const SECTIONS: { title: string; component: Type<unknown> }[] = [
  // Fields
  { title: 'Choices', component: ChoicesSection },
  { title: 'Dropdowns', component: DropdownsSection },
  { title: 'Text fields', component: TextFieldsSection },
  { title: 'Stepper', component: StepperSection },
  { title: 'Edit card, body and address', component: EditCardSection },
  { title: 'Dates', component: DatesSection },
  { title: 'Places', component: PlacesSection },
  { title: 'Every field in a form', component: FormSection },

  // Everything else
  { title: 'Dialogs and toast', component: DialogsSection },
  { title: 'Formatted text', component: RichTextSection },
  { title: 'Tooltip', component: TooltipSection },
  { title: 'Tips and bubbles', component: TipsSection },
  { title: 'Wizard header and steps', component: WizardSection },
  { title: 'A flow of steps', component: FlowSection },
  { title: 'Chart of curves', component: CurvesSection },
  { title: 'Chart of bars', component: BarsSection },
  { title: 'Cards', component: CardsSection },
  { title: 'Overlay and video', component: CoverSection },
  { title: 'Pages, copy and back', component: PagingSection },
  { title: 'Loaders', component: LoadersSection },
  { title: 'Animations', component: AnimationsSection },
  { title: 'Pipes', component: PipesSection },
  { title: 'Small widgets', component: SmallWidgetsSection },
];
