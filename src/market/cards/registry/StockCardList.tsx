/*
 * Draws the component of each descriptor that suits the security, in the order of the descriptors.
 * One without a component, such as `warrantCompass`, is passed over.
 */
import { useTranslation } from 'react-i18next';
import { cardComponents } from './cardComponents';
import { type CardChoice, selectCardDescriptors } from './cardDescriptors';
import type { CardProps } from './CardProps';

/**
 * Key and title are left out because each descriptor supplies them.
 */
type StockCardListProps = CardChoice & Omit<CardProps, 'cardKey' | 'title'>;

/** The cards that suit a security. Another security gets new ones. */
export function StockCardList({ catalog, placement, cardKey, cardKeys, ...props }: StockCardListProps) {
  const { t } = useTranslation();
  const { zoltCode } = props;
  return selectCardDescriptors({ catalog, zoltCode, placement, cardKey, cardKeys }).map(
    ({ key, titleKey }) => {
      const Card = cardComponents[key];
      // With the code in the React key, a chosen tab or other state can't carry over to the next
      // security.
      return Card && <Card key={`${zoltCode}:${key}`} cardKey={key} title={t(titleKey)} {...props} />;
    },
  );
}
