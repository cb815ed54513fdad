import { EDITOR_TOOLBAR } from '#core/constants/app-constants';
import type { IconName } from '#core/icons/icon-names';

/** The value of a format, such as "center" for an alignment. False removes the format. */
export type FormatValue = string | number | boolean;

/** A button that switches `value` on and off, or a list of `choices`. */
export interface Tool {
  format: string;
  name: string;
  icon: IconName;
  value?: FormatValue;
  choices?: FormatValue[];
}

const ICONS: Record<string, IconName> = {
  bold: 'bold',
  italic: 'italic',
  underline: 'underline',
  strike: 'strikethrough',
  ordered: 'list-numbers',
  bullet: 'list',
  header: 'heading',
  align: 'align-left',
  link: 'link',
};
const ALIGNMENTS = [false, 'center', 'right', 'justify'];

function toolOf(entry: string | object): Tool {
  const [format, value]: [string, FormatValue | FormatValue[]] =
    typeof entry === 'string' ? [entry, true] : Object.entries(entry)[0]!;
  const name = typeof value === 'string' ? value : format;
  const setting = Array.isArray(value) ? { choices: format === 'align' ? ALIGNMENTS : value } : { value };
  return { format, name, icon: ICONS[name]!, ...setting };
}

export const TOOLS: Tool[] = EDITOR_TOOLBAR.flat().map(toolOf);
