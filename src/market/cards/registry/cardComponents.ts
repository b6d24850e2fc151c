import type { ComponentType } from 'react';
import type { CardKey } from './cardDescriptors';
import type { CardProps } from './CardProps';

/** Each card's code comes with the first page that shows it. A key without a component draws nothing. */
export const cardComponents: Partial<Record<CardKey, ComponentType<CardProps>>> = {};
