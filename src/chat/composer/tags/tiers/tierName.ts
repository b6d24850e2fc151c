/*
 * Names a tier in the language shown, else in the other, else by code.
 */
import type { ModelTier } from './loadModelTiers';

export const tierName = ({ displayNameCn, displayNameEn, tierCode }: ModelTier, language: string): string =>
  (language === 'en-US' ? displayNameEn || displayNameCn : displayNameCn || displayNameEn) || tierCode;
