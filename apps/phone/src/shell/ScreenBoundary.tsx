import { router } from 'expo-router';
import { Component, type ErrorInfo, Fragment, type PropsWithChildren } from 'react';
import { clock } from '#/platform/clock';
import { CrashView } from './CrashView';
import { ScreenNotLoaded } from './late-screen';
import { NotLoadedView } from './NotLoadedView';

/** A crash this soon after "Try again" means that trying again won't help. */
const RETRY_WINDOW_MS = 30_000;

interface ScreenBoundaryProps extends PropsWithChildren {
  /** Told in reports. */
  name?: string;
  variant?: 'screen' | 'app';
  /** With a new one the boundary forgets what happened. */
  resetKey?: unknown;
}

const CALM = { error: null as Error | null, componentStack: '', retriedAt: 0, retryFailed: false };

/** A screen that crashes shows so in its own place, while the rest of the app goes on. */
export class ScreenBoundary extends Component<ScreenBoundaryProps, typeof CALM & { attempt: number }> {
  override state = { ...CALM, attempt: 0 };

  static getDerivedStateFromError(thrown: unknown) {
    return { error: thrown instanceof Error ? thrown : new Error(String(thrown)) };
  }

  override componentDidCatch(_thrown: unknown, { componentStack }: ErrorInfo) {
    const { error, retriedAt } = this.state;
    console.error(
      `[app] ${this.name} crashed: ${error?.message}\n${error?.stack ?? ''}\nComponent stack:${componentStack ?? ''}`,
    );
    this.setState({
      componentStack: componentStack ?? '',
      retryFailed: retriedAt !== 0 && clock.elapsed() - retriedAt < RETRY_WINDOW_MS,
    });
  }

  override componentDidUpdate({ resetKey }: ScreenBoundaryProps) {
    const { error, retriedAt } = this.state;
    if (resetKey !== this.props.resetKey && (error || retriedAt)) this.beginAnew();
  }

  private get name() {
    return this.props.name ?? 'screen';
  }

  /** The screen is built afresh, with nothing left of what it held. */
  private beginAnew(retriedAt = 0, onBegun?: () => void) {
    this.setState(({ attempt }) => ({ ...CALM, retriedAt, attempt: attempt + 1 }), onBegun);
  }

  private retry = () => this.beginAnew(clock.elapsed());

  override render() {
    const { error, componentStack, attempt, retryFailed } = this.state;
    if (!error) return <Fragment key={attempt}>{this.props.children}</Fragment>;
    if (error instanceof ScreenNotLoaded) {
      return <NotLoadedView name={this.name} retryFailed={retryFailed} onRetry={this.retry} />;
    }
    return (
      <CrashView
        name={this.name}
        error={error}
        componentStack={componentStack}
        variant={this.props.variant ?? 'screen'}
        retryFailed={retryFailed}
        onRetry={this.retry}
        onRestart={() => this.beginAnew(0, () => router.dismissTo('/'))}
      />
    );
  }
}

/** Around the whole stack, for what no screen's own boundary catches. */
export const AppBoundary = (props: Pick<ScreenBoundaryProps, 'resetKey' | 'children'>) => (
  <ScreenBoundary {...props} name="app" variant="app" />
);
