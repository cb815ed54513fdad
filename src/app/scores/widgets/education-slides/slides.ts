/** The texts are message keys; a description may hold markup. The addresses are paths of our own. */
export interface QorScoreEducationModalConfig {
  content: readonly { title: string; description: string }[];
  /** The main button on the last slide. Without an address it closes the dialog, as the link does. */
  buttonText: string;
  buttonUrl?: string;
  /** Empty for no link. */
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
