import { XpBonusLabels } from '#core/constants/app-constants';
import { CREATURES } from '../../creatures';
import type { XpBonusType } from '../../xp.records';

/** An entry of the glossary of bonuses. Its texts are message keys below "xpBonusesModal". */
export interface GlossaryEntry {
  /** A creature's name, the same in every language. */
  name?: string;
  picture?: string;
  heading?: string;
  /** The paragraphs, each as a list of lines. */
  paragraphs: string[][];
  /** The kind of bonus that this entry explains. Without a chosen kind, all entries are shown. */
  kind?: string;
  always?: boolean;
}

const creature = (type: XpBonusType) => ({ name: XpBonusLabels[type], picture: CREATURES[type].picture });

const GLOSSARY: GlossaryEntry[] = [
  {
    ...creature('BONUS_UNICORN'),
    kind: 'unicorn',
    paragraphs: [['termUnicorn', 'termUnicornSwim'], ['unicornKorvidXP']],
  },
  { ...creature('BONUS_PEGASUS'), kind: 'pegasus', paragraphs: [['pegasusDescription']] },
  { ...creature('BONUS_PEGACORN'), kind: 'pegacorn', paragraphs: [['pegacornDescription']] },
  { heading: 'fourOrMoreUnicorns', kind: 'unicorn', paragraphs: [['fourOrMoreDescription']] },
  { ...creature('BONUS_NARWHAL'), always: true, paragraphs: [['narwhalDescription']] },
  { ...creature('PONICORN'), kind: 'ponicorn', paragraphs: [['ponicornDescription']] },
  {
    heading: 'theLegendOfTheUnicorn',
    paragraphs: [
      ['theLegendOfTheUnicornPart1'],
      ['theLegendOfTheUnicornPart2'],
      ['theLegendOfTheUnicornPart3'],
      ['ifYouNew'],
    ],
  },
];

export function glossaryFor(bonusesType?: string): GlossaryEntry[] {
  return GLOSSARY.filter(({ kind, always }) => !bonusesType || always || kind === bonusesType);
}
