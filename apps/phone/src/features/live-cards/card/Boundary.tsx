import { Component, type PropsWithChildren, type ReactNode } from 'react';

interface BoundaryProps extends PropsWithChildren {
  fallback: ReactNode;
}

/** Shows its fallback for good once anything in it can't be drawn. Whatever stands around it goes on. */
export class Boundary extends Component<BoundaryProps, { failed: boolean }> {
  override state = { failed: false };

  static getDerivedStateFromError() {
    return { failed: true };
  }

  override render() {
    return this.state.failed ? this.props.fallback : this.props.children;
  }
}
