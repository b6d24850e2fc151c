import { type Currency, currencyOf, exchangeRate } from './currencies';
import { quoteOf } from './prices';
import type { Security } from './securities';

interface Position {
  security: Security;
  quantity: number;
  /** Paid for all of it, in the security's own currency. */
  paid: number;
}

export interface ValuedPosition extends Position {
  /** Amounts are in the currency that was asked for, as everywhere below. */
  value: number;
  dayIncome: number;
  floatIncome: number;
  price: number;
  dayChange: number;
  /** Share of the whole portfolio; all of them and the cash's add up to 1. */
  weight: number;
}

export interface Valuation {
  total: number;
  cash: number;
  cashWeight: number;
  positions: ValuedPosition[];
  dayIncome: number;
  floatIncome: number;
  paid: number;
}

/** What one portfolio holds. Its cash is in yuan. */
export class Ledger {
  cash = 0;
  private readonly positions = new Map<string, Position>();

  hold(security: Security, quantity: number, paid: number): void {
    if (quantity > 0) this.positions.set(security.code, { security, quantity, paid });
    else this.positions.delete(security.code);
  }

  /** A sale has a negative quantity. Answers why a flow can't be, and "" once it is done. */
  move(security: Security, quantity: number, price: number, movesCash: boolean): string {
    const held = this.positions.get(security.code);
    const before = held?.quantity ?? 0;
    if (quantity < -before) return `当前持仓 ${before}`;
    const cost = quantity * price * exchangeRate(currencyOf(security), 'CNY');
    if (movesCash && cost > this.cash) return '可用现金不足';
    if (movesCash) this.cash -= cost;
    // What is sold takes its part of what was paid along.
    const paid = held?.paid ?? 0;
    this.hold(
      security,
      before + quantity,
      quantity > 0 ? paid + quantity * price : paid * (1 + quantity / before),
    );
    return '';
  }

  valueIn(currency: Currency): Valuation {
    const cash = this.cash * exchangeRate('CNY', currency);
    const valued = [...this.positions.values()].map((position) => {
      const { security, quantity, paid } = position;
      const { close, previousClose } = quoteOf(security);
      const rate = exchangeRate(currencyOf(security), currency);
      return {
        ...position,
        price: close,
        dayChange: close / previousClose - 1,
        value: quantity * close * rate,
        dayIncome: quantity * (close - previousClose) * rate,
        floatIncome: (quantity * close - paid) * rate,
      };
    });
    const sum = (amounts: number[]) => amounts.reduce((total, amount) => total + amount, 0);
    const total = cash + sum(valued.map(({ value }) => value));
    const floatIncome = sum(valued.map((one) => one.floatIncome));
    return {
      total,
      cash,
      cashWeight: total ? cash / total : 0,
      positions: valued.map((one) => ({ ...one, weight: one.value / total })),
      dayIncome: sum(valued.map(({ dayIncome }) => dayIncome)),
      floatIncome,
      paid: total - cash - floatIncome,
    };
  }
}
