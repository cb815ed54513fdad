/** The texts are message keys; a description may contain markup. The URLs are paths of this application. */
export interface QorScoreEducationModalConfig {
  content: readonly { title: string; description: string }[];
  /** The main button on the last slide. Without a URL it closes the dialog, and so does the link. */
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
