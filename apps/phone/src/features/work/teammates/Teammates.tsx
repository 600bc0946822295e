/*
 * Lists the teammates that aren't retired, from the shared store, and refreshes them when the page
 * opens. Tapping a row opens the teammate's page; where canGiveTask allows it, a second action
 * opens the same page with task=1, which focuses its task field.
 */
import { canGiveTask } from '@ruvo/client/organization/teammate-rules';
import { router } from 'expo-router';
import { useEffect } from 'react';
import { PageTitle } from '#/design/headers/PageTitle';
import { FailureBar } from '#/design/status/FailureBar';
import { Card } from '#/design/work-kit/Card';
import { EmptyState } from '#/design/work-kit/EmptyState';
import { Loading } from '#/design/work-kit/Loading';
import { Page } from '#/design/work-kit/Page';
import { TeammateRow } from '#/features/work/home/TeammateRow';
import { membersOnly } from '#/features/work/members-only';
import { refreshAgents, useWork } from '#/features/work/work-store';

export const Teammates = membersOnly(function Teammates() {
  const agents = useWork((state) => state.agents);
  const org = useWork((state) => state.org);
  // The membership's failure comes first, since teammates are loaded only for a known member.
  const failure = useWork(({ failures }) => failures.org ?? failures.agents);
  // The void keeps the promise from being returned to React, which expects a cleanup function or
  // nothing.
  useEffect(() => void refreshAgents(), []);
  // Empty both while agents is null and when all are retired, so the empty state below also checks
  // that agents has loaded.
  const active = agents?.filter(({ stage }) => stage !== 'retired') ?? [];
  return (
    <Page title="Teammates" onRefresh={refreshAgents}>
      <PageTitle title="Teammates" lead="AI teammates in your organization" />
      <FailureBar failure={failure} onRetry={() => void refreshAgents()} />
      {agents || failure ? null : <Loading n={4} />}
      {agents && active.length === 0 ? (
        <EmptyState
          icon="people-outline"
          title="No teammates yet"
          body="Admins add AI teammates on the web."
        />
      ) : null}
      {active.length > 0 ? (
        <Card style={{ paddingVertical: 0 }}>
          {active.map((teammate, index) => (
            <TeammateRow
              key={teammate.id}
              a={teammate}
              first={index === 0}
              onPress={() => router.navigate(`/work/teammates/${teammate.id}`)}
              onTask={
                canGiveTask(org, teammate)
                  ? () => router.navigate(`/work/teammates/${teammate.id}?task=1`)
                  : undefined
              }
            />
          ))}
        </Card>
      ) : null}
    </Page>
  );
});
