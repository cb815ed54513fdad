// Bundles the pop-ups in one file, which is loaded when the first reward is due.
export { MondayVideoViewComponent } from '../widgets/monday-video-view/monday-video-view.component';
export { LevelUpNotificationComponent } from './level-up/level-up-notification.component';
export { XpBonusNotificationComponent } from './xp-bonus/xp-bonus-notification.component';
