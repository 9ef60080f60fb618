/*
 * Fills the inbox of each person who has an account. Letters are written once with an age in
 * hours, and `sampleMessages` turns them into separate messages for each receiver, dated back from
 * `now`. One person also gets a long run of generated reports.
 */
import type { Dayjs } from 'dayjs';
import type { Person } from './people';

export interface Message {
  id: string;
  /** Who receives it. */
  personId: string;
  subject: string;
  fromPersonName: string;
  /** Local date and time, "yyyy-MM-ddTHH:mm:ss". */
  sendDate: string;
  /** The same moment in epoch milliseconds. */
  sendTime: number;
  messageRead: boolean;
  urgent: boolean;
  deleted: boolean;
  /** Formatted text. */
  message: string;
}

interface Letter {
  subject: string;
  from: string;
  message: string;
  /**
   * Ages rise through `letters` and on into `reports`, so each inbox comes out newest first; a new
   * letter belongs in its place by age.
   */
  hoursAgo: number;
  read?: boolean;
  urgent?: boolean;
}

const letters: Letter[] = [
  {
    subject: 'Fridge 2 above its limit',
    from: 'Marek Nowak',
    message: '<p>The walk-in showed <b>9 °C</b> at opening. The engineer is on the way.</p>',
    hoursAgo: 1,
    urgent: true,
  },
  {
    subject: 'Stock count on Sunday',
    from: 'Nora Keane',
    message: '<p>We count after closing. Please finish all deliveries before 21:00.</p>',
    hoursAgo: 20,
  },
  {
    subject: 'Roster for next week is out',
    from: 'Nora Keane',
    message: '<p>Send requests to swap by Thursday.</p>',
    hoursAgo: 75,
    read: true,
  },
];

/** Hears from every outlet: with the letters that everyone gets, more than two pages of the inbox hold. */
const AUDITOR = '3401';
const topics = ['Cash-up', 'Waste', 'Temperatures', 'Deliveries', 'Stock count', 'Hours worked'];
const outlets = ['Quayside Restaurant', 'Lighthouse Café', 'Mill Lane Bakery'];
/**
 * Report numbers count down as the age goes up: the first is report 67 at 80 hours, the last is
 * report 1 at 80 + 11 * 66 = 806 hours. The five newest are unread.
 */
const reports = Array.from({ length: 67 }, (_, index): Letter => {
  const outlet = outlets[index % outlets.length];
  return {
    subject: `${topics[index % topics.length]} report ${67 - index}`,
    from: outlet,
    message: `<p>The report of <b>${outlet}</b> is ready.</p>`,
    hoursAgo: 80 + 11 * index,
    read: index > 4,
  };
});

/** Everyone with an account starts with the same letters, two of them unread. */
export function sampleMessages(people: Person[], now: Dayjs): Message[] {
  return people
    .filter((person) => person.account)
    .flatMap((person) =>
      [...letters, ...(person.id === AUDITOR ? reports : [])].map((letter, index) => {
        // Both `sendDate` and `sendTime` come from this one value, cut to the whole minute, so
        // they agree.
        const sent = now.subtract(letter.hoursAgo, 'hour').startOf('minute');
        return {
          id: `${person.id}${index + 1}`,
          personId: person.id,
          subject: letter.subject,
          fromPersonName: letter.from,
          sendDate: sent.format('YYYY-MM-DDTHH:mm:ss'),
          sendTime: sent.valueOf(),
          messageRead: letter.read ?? false,
          urgent: letter.urgent ?? false,
          deleted: false,
          message: letter.message,
        };
      }),
    );
}
