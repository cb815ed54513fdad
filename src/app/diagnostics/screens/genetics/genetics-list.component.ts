import { NgTemplateOutlet } from '@angular/common';
import { Component, computed, input, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { IconComponent } from '#core/icons/icon.component';
import type { GeneResult, GenotypeResult } from '../../genetics/genetics.records';
import { effectBarsOf, getActiveGene } from '../../genetics/results';

/** A list of genes with the member's genotypes. One row at a time can be opened, to show all genotypes of its gene. */
@Component({
  selector: 'genetics-list',
  imports: [IconComponent, NgTemplateOutlet, TranslatePipe],
  templateUrl: './genetics-list.component.html',
  styleUrl: './genetics-list.component.css',
  host: { class: 'card' },
})
export class GeneticsListComponent {
  readonly genetics = input.required<GeneResult[]>();

  protected readonly expandedRow = signal<number | null>(null);
  protected readonly rows = computed(() =>
    this.genetics().map((gene) => {
      const own = getActiveGene(gene);
      const lineOf = (genotype?: GenotypeResult) => {
        const bars = effectBarsOf(gene, genotype);
        return { genotype, bars, count: bars.filter(Boolean).length, isOwn: genotype === own };
      };
      return { ...gene, own, ownLine: lineOf(own), lines: (gene.genetics ?? []).map(lineOf) };
    }),
  );
}
