/*
 * Shows a class invite with buttons to decline it or to join. The state of the answer lives in the
 * `classes` object that the parent passes to the invite cards, and an accepted invite leads on to
 * the page of its class.
 */
import type { ClassInvite } from '@ruvo/client/learning/class-api';
import { router, useNavigation } from 'expo-router';
import { Text } from '#/design/text/Text';
import { useMostLines } from '#/design/text/useMostLines';
import { verbatim } from '#/design/text/verbatim';
import { type } from '#/design/theme';
import { joined } from '#/i18n/joined';
import type { ClassInvites } from './class-invites';
import { InboxCard } from './InboxCard';

interface InviteCardProps {
  index: number;
  invite: ClassInvite;
  classes: ClassInvites;
}

export function InviteCard({ index, invite, classes }: InviteCardProps) {
  const { classId, name, teacher, subject, role } = invite;
  // Null while no answer is being sent. Otherwise it names the class and the decision, whichever
  // card they came from.
  const { answering } = classes;
  const about = joined(teacher, subject);
  const mostLines = useMostLines(1);
  const navigation = useNavigation();
  // Makes the props for one of the two buttons. While class A is being accepted, only its "Join
  // class" is busy, but both buttons are disabled on this and the other invite cards.
  const answer = (decision: 'accept' | 'decline') => ({
    busy: answering?.classId === classId && answering.decision === decision,
    disabled: answering !== null,
    // `classes.answer` gives false when sending failed or another answer was still under way.
    // Nobody is led to the class then.
    onPress: async () => {
      const isDone = await classes.answer({ classId, decision });
      // Who has gone elsewhere meanwhile stays there.
      if (isDone && decision === 'accept' && navigation.isFocused())
        router.navigate(`/learn/class/${encodeURIComponent(classId)}`);
    },
  });
  return (
    <InboxCard
      index={index}
      icon="school-outline"
      title={verbatim(name)}
      titleLines={1}
      actions={[
        { title: 'Decline', kind: 'secondary', ...answer('decline') },
        { title: 'Join class', ...answer('accept') },
      ]}
    >
      {about ? (
        <Text numberOfLines={mostLines} style={type.small}>
          {verbatim(about)}
        </Text>
      ) : null}
      <Text style={type.body}>
        {role === 'ta' ? "You're invited as a teaching assistant." : "You're invited as a student."}
      </Text>
      <Text style={type.small}>Your teacher sees the work you hand in for this class.</Text>
    </InboxCard>
  );
}
