import { computed, inject, Service } from '@angular/core';
import { HEADER_AREAS, HEADER_MENUS } from '#core/constants/menus';
import { LocalstorageService } from '#core/session/localstorage.service';

const COACHES = { name: 'Coaches', link: '/coaches' };
const MY_COACH = { name: 'My Coach', link: '/coaches/coach-profile' };

@Service()
export class HeaderService {
  private readonly session = inject(LocalstorageService);

  readonly coachMenuTitle = computed(() => (this.session.getCoachId() ? MY_COACH : COACHES));

  /** Stores the menu entry whose link matches the address best. Does nothing for an address outside the menus. */
  recordActiveMenu(url: string): void {
    if (!HEADER_AREAS.some((area) => url.includes(area))) return;
    const [best] = HEADER_MENUS.flatMap(({ mainMenu, subMenu }) =>
      subMenu.map((entry) => ({ mainMenu, ...(entry.link === COACHES.link ? this.coachMenuTitle() : entry) })),
    )
      .filter(({ link }) => url.includes(link))
      .sort((one, other) => other.link.length - one.link.length);
    if (!best) return;
    this.session.setItem('mainMenu', best.mainMenu);
    this.session.setItem('subMenu', best.name);
  }
}
