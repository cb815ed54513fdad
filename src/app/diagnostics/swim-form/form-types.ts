import type { ResultField, SwimFormTypeId } from './swim-form.records.ts';

/** The types of swim form, in the order in which they are shown. Their titles are always in English. */
export const FORM_TITLES: Record<SwimFormTypeId, string> = {
  lightweight: 'Lightweight',
  tarzan: 'Steamroller',
  overglider: 'Easyglider',
  overkicker: 'Overkicker',
  swinger: 'Arm Slinger',
  classic: 'Classic',
};

export const FORM_TYPE_IDS = Object.keys(FORM_TITLES) as SwimFormTypeId[];

export const MINDSETS = ['anxious', 'frustrated', 'neutral', 'confident'] as const;

export const resultFieldOf = (typeId: SwimFormTypeId): ResultField =>
  `${typeId === 'lightweight' ? 'lightWeight' : typeId}Assessment`;
