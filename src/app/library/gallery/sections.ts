import type { Type } from '@angular/core';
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
  { title: 'Loaders', component: LoadersSection },
  { title: 'Small widgets', component: SmallWidgetsSection },
];
