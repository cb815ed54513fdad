import { Component } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';

const term = (name: string, definition = `${name}Description`) => ({ name, definition });

@Component({
  selector: 'genetics-glossary',
  imports: [TranslatePipe],
  template: `
    <h3>{{ 'lib.genovara.geneticsGlossaryTitle' | translate }}</h3>
    <ul>
      @for (key of ['yourGeneticMakeupPart', 'geneticsAlone', 'geneticsForGoals']; track key) {
        <li>{{ 'lib.genovara.' + key | translate }}</li>
      }
    </ul>
    <h3>{{ 'lib.genovara.enhancedTrainingOptimization' | translate }}</h3>
    <p>{{ 'lib.genovara.genovaraAnalysisDescription' | translate }}</p>
    <h3>{{ 'lib.genovara.geneticBasics' | translate }}</h3>
    <ul>
      @for (term of terms; track term) {
        <li>
          @if (term.name === 'gene') {
            <b lang="en">Gene:</b>
          } @else {
            <b>{{ 'lib.genovara.' + term.name | translate }}:</b>
          }
          {{ 'lib.genovara.' + term.definition | translate }}
        </li>
      }
    </ul>
  `,
  styles: `
    :host,
    ul {
      display: grid;
      gap: var(--s2);
      font: var(--type-small);
    }
    * + h3 {
      margin-top: var(--s3);
    }
    ul {
      padding-left: var(--s5);
      list-style: disc;
    }
  `,
})
export class GeneticsGlossaryComponent {
  protected readonly terms = [
    ...['alleles', 'chromosome'].map((name) => term(name)),
    term('DNA', 'DNAdescription'),
    ...['gene', 'genome', 'genotype', 'heterozygote', 'homozygote', 'indel', 'locus', 'phenotype', 'SNP'].map((name) =>
      term(name),
    ),
  ];
}
