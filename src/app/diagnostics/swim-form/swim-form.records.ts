export type SwimFormTypeId = 'lightweight' | 'tarzan' | 'overglider' | 'overkicker' | 'swinger' | 'classic';

/** Answered with "true" or "false". */
export type YesNoQuestion =
  | 'swamInSwimTeam'
  | 'swim400MetersWithoutStopping'
  | 'outOfBreath'
  | 'openWaterSwim'
  | 'swimSlowWithPullBuoy'
  | 'breathBothSides'
  | 'armsHitLanes';

export type Question = YesNoQuestion | 'swimMindSet' | 'drivenRating' | 'threeStrokesProficient' | 'strokeRateActual';

/** Any other fields that the back end adds are sent back with the next save. */
export interface SwimFormAnswers extends Partial<Record<Question, string | number | boolean | null>> {
  /** The member's primary type of swim form. */
  swimForm?: SwimFormTypeId | null;
  swimFormReviewed?: boolean | string | null;
}

export type ResultField = `${Exclude<SwimFormTypeId, 'lightweight'> | 'lightWeight'}Assessment`;

/** How well each type matches, in percent. */
export type SwimFormResult = Partial<Record<ResultField, number | string | null>>;

export interface SwimFormProfile {
  measurementSystem?: string;
  /** `height` and `armSpan` are in inches, whatever the measurement system. */
  height?: number;
  armSpan?: number;
  apeIndexName?: string;
  swimAge?: number;
  equalizedSwimQor?: number;
  swimqor?: number;
}

/**
 * A swim test, with the threshold pace `css` that results from it. Times are "HH:MM:SS", and paces are per 100 metres
 * or yards. A threshold that was entered by hand has only `css`.
 */
export interface SwimFormAssessment {
  assessmentDate: string;
  css400?: string;
  css400Pace?: string;
  css200?: string;
  css200Pace?: string;
  css: string;
  css400Over200?: number;
}

export interface SwimFormRecord {
  swimForm?: SwimFormAnswers | null;
  swimFormResult?: SwimFormResult | null;
  profile?: SwimFormProfile | null;
  assessment?: SwimFormAssessment | null;
}

export interface SwimFormType {
  typeId: SwimFormTypeId;
  /** Always in English. */
  name: string;
  characteristics: string[];
  insights: string;
}
