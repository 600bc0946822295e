import { Component, type PropsWithChildren } from 'react';

/** Stands around whatever lies beside the screens. One that crashes is gone, and takes nothing with it. */
export class HostBoundary extends Component<PropsWithChildren, { crashed: boolean }> {
  override state = { crashed: false };

  static getDerivedStateFromError() {
    return { crashed: true };
  }

  override render() {
    return this.state.crashed ? null : this.props.children;
  }
}
