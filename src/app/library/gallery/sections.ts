import type { Type } from '@angular/core';
import { CardsSection } from './sections/cards.section';
import { TipsSection } from './sections/tips.section';
import { WizardSection } from './sections/wizard.section';
import { CoverSection } from './sections/cover.section';
import { PagingSection } from './sections/paging.section';
import { DialogsSection } from './sections/dialogs.section';
import { LoadersSection } from './sections/loaders.section';
import { RichTextSection } from './sections/rich-text.section';
import { SmallWidgetsSection } from './sections/small-widgets.section';
import { TooltipSection } from './sections/tooltip.section';

export const SECTIONS: { title: string; component: Type<unknown> }[] = [
  // Fields

  // Everything else
  { title: 'Dialogs and toast', component: DialogsSection },
  { title: 'Formatted text', component: RichTextSection },
  { title: 'Tooltip', component: TooltipSection },
  { title: 'Tips and bubbles', component: TipsSection },
  { title: 'Wizard header and steps', component: WizardSection },
  { title: 'Cards', component: CardsSection },
  { title: 'Overlay and video', component: CoverSection },
  { title: 'Pages, copy and back', component: PagingSection },
  { title: 'Loaders', component: LoadersSection },
  { title: 'Small widgets', component: SmallWidgetsSection },
];
