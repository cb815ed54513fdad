/**
 * The contents of the slides. Texts are message keys; a description may contain HTML. The URLs are paths of this
 * application.
 */
export interface QorScoreEducationModalConfig {
  content: readonly { title: string; description: string }[];
  /** The text of the main button on the last slide. Without `buttonUrl`, the button closes the dialog. */
  buttonText: string;
  buttonUrl?: string;
  /**
   * The text of a link below the button, or an empty string for no link. Without `linkUrl`, the link closes the dialog.
   */
  linkText: string;
  linkUrl: string;
}

const slidesOf = (...names: string[]): QorScoreEducationModalConfig => ({
  content: names.map((name) => ({
    title: `qorScoresEducation.${name}`,
    description: `qorScoresEducation.${name}Description`,
  })),
  buttonText: 'qorScoresEducation.getStarted',
  linkText: '',
  linkUrl: '',
});

export const KorvidEducationSlides = slidesOf('korvidScore', 'equalizedScores', 'disciplineComparison');
export const RunQorEducationSlides = slidesOf('runQorScore', 'equalizedScores', 'thresholdImprovement');
