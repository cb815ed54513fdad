import type { XpBonusType } from './xp.records';

const creature = (name: string, color: string) => ({ picture: `assets/img/svg/${name}.svg`, color: `var(${color})` });

/** Each kind of bonus is named after a creature. These are the creatures' pictures and colours. */
export const CREATURES: Record<XpBonusType, { picture: string; color: string }> = {
  PONICORN: creature('ponicorn', '--z1'),
  BONUS_UNICORN: creature('unicorn', '--phase-prep'),
  BONUS_PEGASUS: creature('pegasus', '--z2'),
  BONUS_PEGACORN: creature('pegacorn', '--gold'),
  BONUS_NARWHAL: creature('narwhal', '--swim'),
};
