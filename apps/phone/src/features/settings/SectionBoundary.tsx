/*
 * Catches errors thrown while a settings section renders and shows a plain page under the same
 * title instead. A throw sets failed, the error goes to the console, and the button clears failed
 * so that the children are mounted afresh.
 */
import { Component, type PropsWithChildren } from 'react';
import { Button } from '#/design/buttons/Button';
import { TitledPage } from '#/design/headers/TitledPage';
import { Empty } from '#/design/surfaces/Empty';

interface SectionBoundaryProps extends PropsWithChildren {
  title: string;
}

/** A section that can't be drawn keeps its page, with the way back. */
export class SectionBoundary extends Component<SectionBoundaryProps, { failed: boolean }> {
  override state = { failed: false };

  /**
   * React calls this when something below throws during rendering, not for errors in press
   * handlers or in promises nobody awaits; those have to be reported where they happen.
   */
  static getDerivedStateFromError() {
    return { failed: true };
  }

  override componentDidCatch(error: unknown) {
    console.error('[settings] section render failed', error);
  }

  override render() {
    const { title, children } = this.props;
    if (!this.state.failed) return children;
    return (
      <TitledPage title={title}>
        <Empty
          icon="alert-circle-outline"
          title="This page didn't load"
          body="Go back and open it again."
          action={
            <Button
              kind="secondary"
              size="md"
              title="Try again"
              onPress={() => this.setState({ failed: false })}
            />
          }
        />
      </TitledPage>
    );
  }
}
