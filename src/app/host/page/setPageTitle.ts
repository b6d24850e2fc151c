import { tellHost } from '../zlobject';

export function setPageTitle(title: string): void {
  document.title = title;
  tellHost('setpagetitle', title);
}
