/*
 * Builds the Work tab: a way in for people without an organization, otherwise approvals, teammates
 * and links to asking and searching. Everything is read from the work store, which `refreshOrg`
 * refreshes on pull or retry. `Member` decides which sections may appear yet, and `Waiting` and
 * `Teammates` each read their own list and draw its loading, empty and filled states. Sections
 * appear from top to bottom as the data arrives, so that late content doesn't push down what
 * somebody is about to press.
 */
import { outcomeOf } from '@ruvo/client/organization/approval-words';
import { roleLabel } from '@ruvo/client/organization/teammate-rules';
import type { OrgMembership } from '@ruvo/protocol/organization/work-records';
import { router } from 'expo-router';
import { StyleSheet } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { PageTitle } from '#/design/headers/PageTitle';
import { CheckMark } from '#/design/icons/CheckMark';
import { Stagger } from '#/design/motion/Stagger';
import { FailureBar } from '#/design/status/FailureBar';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { space, type } from '#/design/theme';
import { Card } from '#/design/work-kit/Card';
import { CardHead } from '#/design/work-kit/CardHead';
import { Chip } from '#/design/work-kit/Chip';
import { LinkCard } from '#/design/work-kit/LinkCard';
import { LinkText } from '#/design/work-kit/LinkText';
import { Loading } from '#/design/work-kit/Loading';
import { Page } from '#/design/work-kit/Page';
import { Section } from '#/design/work-kit/Section';
import { ApprovalCard } from '#/features/work/approvals/ApprovalCard';
import { pendingApprovals, refreshOrg, useWork } from '#/features/work/work-store';
import { trf } from '#/i18n/lookup';
import { NoOrganization } from './NoOrganization';
import { TeammateRow } from './TeammateRow';

/**
 * Limits only the approvals still to be decided. Those with an outcome are shown on top of this
 * number.
 */
const MOST_APPROVALS = 2;
const MOST_TEAMMATES = 4;

/** The organization at a glance, or the way into one. */
export function WorkHome() {
  // Has three states: `null` means there is no organization, `undefined` means it isn't known yet,
  // and otherwise it is the membership. Only `null` leads to the way in, so a member doesn't see
  // that page flash by during loading.
  const org = useWork((state) => state.org);
  return (
    <Page title="Work" back={false} onRefresh={refreshOrg}>
      {org === null ? <NoOrganization /> : <Member org={org} />}
    </Page>
  );
}

function Member({ org }: { org: OrgMembership | undefined }) {
  // One bar stands for three loads. The first failure in this order is shown, so a failed
  // organization hides a failed list of teammates.
  const failure = useWork(({ failures }) => failures.org ?? failures.approvals ?? failures.agents);
  // Null means not loaded, while an empty list counts as loaded. Without a failure, `Waiting`
  // shows at once, `Teammates` follows when approvals are there, and Knowledge comes when both
  // lists are. After a failure nothing waits any longer: each list shows if it has loaded, and
  // Knowledge shows regardless. With approvals loaded and agents failed, that gives `Waiting` and
  // Knowledge without `Teammates`.
  const hasApprovals = useWork(({ approvals }) => approvals !== null);
  const hasAgents = useWork(({ agents }) => agents !== null);
  // Undefined until the membership is known. The card below then uses wording that needs no name.
  const company = org?.org.name;
  return (
    <>
      <PageTitle
        title="Work"
        lead={verbatim(org?.org.name ?? ' ')}
        right={org ? <Chip label={roleLabel(org.membership.role)} /> : undefined}
      />
      <FailureBar failure={failure} onRetry={() => void refreshOrg()} />
      <LinkCard
        icon="sparkles-outline"
        title="Ask the company"
        subtitle={
          company
            ? verbatim(trf("Cited answers from {company}'s spaces", { company }))
            : "Cited answers from your company's spaces"
        }
        role="link"
        label={company ? verbatim(trf('Ask anything about {company}', { company })) : 'Ask the company'}
        onPress={() => router.navigate('/work/ask')}
      />
      {hasApprovals || !failure ? <Waiting /> : null}
      {/* Nobody knows how much comes above: what would be pushed away comes after it. */}
      {(failure ? hasAgents : hasApprovals) ? <Teammates /> : null}
      {(hasApprovals && hasAgents) || failure ? (
        <Section title="Knowledge">
          <LinkCard
            icon="search-outline"
            title="Search spaces"
            subtitle="Docs, threads and pages you can open"
            label="Search spaces"
            onPress={() => router.navigate('/work/spaces')}
          />
        </Section>
      ) : null}
    </>
  );
}

function Waiting() {
  const approvals = useWork((state) => state.approvals);
  // The count in the title, "See all" and the button below follow this list, while the cards
  // follow `shown`. Once the last approval is decided, its card can still stand there under a
  // title without a number.
  const pending = useWork(pendingApprovals);
  // With 5 pending, the title says 5, two of them get a card and "See all" appears.
  // `next.includes` below compares object identity, so `pendingApprovals` has to return the very
  // objects held in `state.approvals`, not copies.
  const next = pending.slice(0, MOST_APPROVALS);
  // With what has just been decided, so that its outcome can be read.
  const shown = approvals?.filter((one) => next.includes(one) || outcomeOf(one)) ?? [];
  // Shared by "See all", which needs more than two pending, and by the button at the end, which
  // needs only one.
  const open = () => router.navigate('/work/approvals');
  return (
    <Section
      title={
        pending.length > 0 ? verbatim(trf('Waiting for you · {n}', { n: pending.length })) : 'Waiting for you'
      }
      right={pending.length > MOST_APPROVALS ? <LinkText onPress={open}>See all</LinkText> : undefined}
      style={styles.section}
    >
      {approvals ? null : <Loading n={5} />}
      {approvals && shown.length === 0 ? (
        <Card>
          <CardHead
            leading={<CheckMark size={18} />}
            title="All clear"
            subtitle="Approvals from Ruvo and your teammates show up here."
          />
        </Card>
      ) : null}
      {shown.map((approval, index) => (
        <Stagger key={approval.id} i={index}>
          <ApprovalCard
            compact
            a={approval}
            onOpen={() => router.navigate(`/work/approvals/${encodeURIComponent(approval.id)}`)}
          />
        </Stagger>
      ))}
      {pending.length > 0 ? <Button kind="ghost" size="sm" title="Open approvals" onPress={open} /> : null}
    </Section>
  );
}

function Teammates() {
  const agents = useWork((state) => state.agents);
  // Retired teammates are dropped before anything is counted. Of 6 agents with 1 retired, 5 are
  // active, 4 get a row and the link leads to the rest. If all are retired, the card says there
  // are none yet.
  const active = agents?.filter(({ stage }) => stage !== 'retired') ?? [];
  return (
    <Section
      title="Teammates"
      right={
        active.length > 0 ? (
          <LinkText onPress={() => router.navigate('/work/teammates')}>All¦teammates</LinkText>
        ) : undefined
      }
    >
      {agents ? null : <Loading n={3} />}
      {agents && active.length === 0 ? (
        <Card>
          <Text style={type.small}>No AI teammates yet. Admins add them on the web.</Text>
        </Card>
      ) : null}
      {active.length > 0 ? (
        <Card style={styles.rows}>
          {active.slice(0, MOST_TEAMMATES).map((teammate, index) => (
            <TeammateRow
              key={teammate.id}
              a={teammate}
              first={index === 0}
              onPress={() => router.navigate(`/work/teammates/${teammate.id}`)}
            />
          ))}
        </Card>
      ) : null}
    </Section>
  );
}

const styles = StyleSheet.create({
  section: { gap: space(3) },
  rows: { paddingVertical: 0 },
});
