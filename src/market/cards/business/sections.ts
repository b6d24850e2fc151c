import type { Sections } from '~/market/detail/page/SectionProps';

export const businessSections: Sections = {};
