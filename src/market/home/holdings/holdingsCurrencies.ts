/** What amounts can be shown in; the names are the same in every language. */
export const HOLDINGS_CURRENCIES = [
  { code: 'CNY', label: '人民币' },
  { code: 'HKD', label: '港币' },
  { code: 'USD', label: '美元' },
  { code: 'GBP', label: '英镑' },
  { code: 'SGD', label: '新加坡元' },
  { code: 'JPY', label: '日元' },
  { code: 'AUD', label: '澳大利亚元' },
  { code: 'EUR', label: '欧元' },
  { code: 'TWD', label: '新台币' },
];
