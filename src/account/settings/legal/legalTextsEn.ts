import type { LegalTexts } from './LegalTexts';

export const legalTextsEn: LegalTexts = {
  user: [
    [
      'What this is',
      'Orvex is an AI assistant for people who work in finance. It answers questions, shows markets, sorts meetings and files, and runs the tasks that you have set.',
    ],
    [
      'Answers by AI',
      'Answers are written by AI. They can be wrong, out of date or incomplete: check figures and conclusions that matter against their sources. They are no investment advice, and what you invest in is your own decision.',
    ],
    [
      'What you bring along',
      'Upload only files and recordings that you may use. Whoever has a link that you have shared can open it. Keep API keys safe: a program that holds one acts in your name.',
    ],
    [
      'Your account',
      'You can log out at any time. An account that was deleted can’t be restored, and can’t use Orvex any more.',
    ],
  ],
  privacy: [
    [
      'What goes to the services',
      'Your questions, with the files, securities, skills and experts that you choose for them; your language and time zone; the watchlists, holdings, tasks, projects and recordings that you save; your ratings of answers, together with question and answer; feedback that you send, and its pictures.',
    ],
    [
      'Use and errors',
      'Which functions you use and what goes wrong is reported through the phone app. A few of these records hold what you tapped, such as a sample question.',
    ],
    [
      'What this device keeps',
      'Your profile with name, phone number and email, your preferences, your conversations with the experts beside markets and meetings, and the files that you put into the library on this phone.',
    ],
    [
      'When you log out',
      'Your profile, your preferences and these conversations are deleted from this device. Files in the library on this phone stay until you delete them; the app doesn’t show them to other users.',
    ],
    [
      'What you decide',
      'Under “Memory” you can see and delete what the AI remembers, or turn memory off. Conversations can be deleted in the list of earlier ones. Camera, microphone, photos and location can be turned off on the phone at any time; these pages don’t read your location themselves.',
    ],
  ],
  paid: [
    [
      'Points',
      'Questions cost points. “My points” shows the balance and every entry. When there are none left, a recharge lets you go on.',
    ],
    [
      'Recharging',
      'Choosing a package makes an order and opens a payment page. You pay there: the app neither sees nor keeps your payment account or password. The points are credited once the payment is confirmed.',
    ],
    [
      'What is kept',
      'The service keeps your orders: package, amount, points, time and state of the payment.',
    ],
  ],
};
