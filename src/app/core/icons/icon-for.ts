import { ICON_NAMES, type IconName } from './icon-names';

/** The icons for names that aren't in the sprite. The keys are in the short form to which `iconFor` reduces a name. */
const ALIASES: Record<string, IconName> = {
  assessment: 'stopwatch',
  cal: 'calendar-event',
  close: 'x',
  coach: 'users',
  device: 'device-watch',
  error: 'circle-x',
  graph: 'chart-histogram',
  planner: 'calendar-stats',
  profile: 'user',
  race: 'flag-2',
  reload: 'refresh',
  strength: 'barbell',
  success: 'circle-check',
  support: 'lifebuoy',
  swim: 'swimming',
  swimform: 'swimming',
  warning: 'alert-triangle',
};

/** Returns the icon for a name ("swim"), a picture path ("images/swim-new.png") or a glyph class ("fa fa-check"). */
export function iconFor(source: string, fallback: IconName = 'question-mark'): IconName {
  const bare = source
    .toLowerCase()
    .replace(/^.*[/ ]|\.\w+$/g, '')
    .replace(/^(fa|icon)-|-(icon|new)$/g, '');
  return ALIASES[bare] ?? ICON_NAMES.find((name) => name === bare) ?? fallback;
}
