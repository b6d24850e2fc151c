import { EnhancedText } from '~/chat/render/text/EnhancedText';
import type { Meeting } from '../records/Meeting';

/** What a meeting was about, and what was written down of it. */
export function MeetingDetail({ meeting: { title, dateText, time, content } }: { meeting: Meeting }) {
  return (
    <article>
      <h1>{title}</h1>
      <p>
        {dateText} {time}
      </p>
      {content?.minutes.map((minute) => (
        <section key={minute.title}>
          <h2>{minute.title}</h2>
          <EnhancedText text={minute.text} />
        </section>
      ))}
    </article>
  );
}
