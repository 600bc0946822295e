import { Component, type PropsWithChildren } from 'react';

const REBUILD_MS = 500;

/** Stands around whatever lies beside the screens. One that crashes takes nothing with it, and is soon built anew. */
export class HostBoundary extends Component<PropsWithChildren, { crashed: boolean }> {
  override state = { crashed: false };
  private crashes = 0;
  private rebuild: ReturnType<typeof setTimeout> | undefined;

  static getDerivedStateFromError() {
    return { crashed: true };
  }

  override componentDidCatch() {
    // Later each time: one that can't be built must not keep the phone busy.
    this.rebuild = setTimeout(() => this.setState({ crashed: false }), REBUILD_MS * 2 ** this.crashes);
    this.crashes += 1;
  }

  override componentWillUnmount() {
    clearTimeout(this.rebuild);
  }

  override render() {
    return this.state.crashed ? null : this.props.children;
  }
}
