import type { AgreementDocumentSet } from './AgreementDocument';

export const agreementEn: AgreementDocumentSet = {
  disclaimer:
    'The following text is a sample agreement for subscription-flow review, QA and payment-application preparation. It must be reviewed by legal counsel before production release.',
  membership: {
    title: 'Sample Membership Service Agreement',
    sections: [
      [
        'Service Scope',
        [
          'Orvex Membership is a paid value-added service that the platform offers to its users.',
          'Its benefits include credits, model capabilities and features, as shown on the subscription page.',
          'The platform may adjust the benefits and will notify users in a suitable way beforehand.',
        ],
      ],
      [
        'Activation and Effectiveness',
        [
          'Users can subscribe once they have read this agreement and agreed to it.',
          'The membership takes effect as soon as the payment or the signing has succeeded.',
          'Its benefits are for the holder of the account alone and may not be passed on.',
        ],
      ],
      [
        'Fees and Refunds',
        [
          'Prices, periods, promotions and payment methods are those shown when subscribing.',
          'Losses through system faults or duplicate charges are made good once they have been verified.',
          'A membership that has taken effect is generally not refundable, unless the law provides otherwise.',
        ],
      ],
      [
        'User Responsibilities',
        [
          'Users keep their accounts safe and answer for what is done with them.',
          'Users use the service lawfully and not to the harm of others.',
          'The platform may limit or end the service for users who violate this agreement.',
        ],
      ],
      [
        'Changes and Termination',
        [
          'The platform may revise this agreement and will notify users before a revision takes effect.',
          'Whoever goes on using the service after that accepts the revised agreement.',
          'Matters not covered here follow the platform’s other published rules and the law.',
        ],
      ],
    ],
  },
  autoRenew: {
    title: 'Sample Auto-Renewal Service Agreement',
    sections: [
      [
        'Auto-Renewal Authorization',
        [
          'By confirming explicitly, users authorise the platform to charge the fee for the next period.',
          'The fee is charged through the payment channel that the user has chosen.',
          'Auto-renewal is never turned on by an option that was selected beforehand.',
        ],
      ],
      [
        'Billing Rules',
        [
          'The fee for the next period is charged before the present one ends, or on its last day.',
          'A successful charge extends the membership by one period.',
          'After a failed charge the membership may end with the present period.',
        ],
      ],
      [
        'Reminder and Disclosure',
        [
          'Users are reminded in a suitable way before each charge.',
          'The management page shows the renewal status, the plan and the next billing date.',
          'The same page offers the way to turn auto-renewal off.',
        ],
      ],
      [
        'Cancellation',
        [
          'Users can turn auto-renewal off on the management page at any time.',
          'They can also do so in the payment channel itself, such as the recurring-payment settings of WeChat Pay.',
          'The benefits then last until the end of the present period.',
        ],
      ],
      [
        'Miscellaneous',
        [
          'These terms are part of the membership service agreement.',
          'Where the two differ on recurring billing, these terms prevail.',
          'Users with questions about a charge can contact customer service.',
        ],
      ],
    ],
  },
};
