import type { ReactNode } from 'react';
import { BusinessCard } from '~/market/cards/frame/BusinessCard';
import './BankDetailCard.css';

interface BankDetailCardProps {
  title: string;
  children: ReactNode;
}

export const BankDetailCard = ({ title, children }: BankDetailCardProps) => (
  <BusinessCard title={title} meta={<span aria-hidden>···</span>} className="bank-detail-card">
    {children}
  </BusinessCard>
);
