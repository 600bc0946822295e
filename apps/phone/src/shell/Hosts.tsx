import './enrol-late';

import { NodeApprovalHost } from '#/features/computers/actions/NodeApprovalHost';
import { NoticeHost } from '#/features/notices/NoticeHost';
import { SpotlightHost } from '#/features/notices/search/SpotlightHost';
import { WhatRuvoCanDo } from '#/features/onboarding/WhatRuvoCanDo';
import { PhoneApprovalHost } from '#/features/phone-tools/PhoneApprovalHost';
import { PlaceBanner } from '#/features/places/PlaceBanner';
import { ReportHost } from '#/features/reports/ReportHost';
import { TimeBackground } from '#/features/time/reminders/TimeBackground';
import { WorkBanner } from '#/features/work/approvals/WorkBanner';
import { DrawerHost } from './drawer/DrawerHost';
import { HostBoundary } from './HostBoundary';

/** What may lie over the screens. */
export const Hosts = () => (
  <>
    <HostBoundary>
      <DrawerHost />
    </HostBoundary>
    <HostBoundary>
      <WhatRuvoCanDo />
    </HostBoundary>
    <HostBoundary>
      <ReportHost />
    </HostBoundary>
    <HostBoundary>
      <PlaceBanner />
    </HostBoundary>
    <HostBoundary>
      <NoticeHost />
    </HostBoundary>
    <HostBoundary>
      <SpotlightHost />
    </HostBoundary>
    <HostBoundary>
      <TimeBackground />
    </HostBoundary>
    <HostBoundary>
      <PhoneApprovalHost />
    </HostBoundary>
    <HostBoundary>
      <NodeApprovalHost />
    </HostBoundary>
    <HostBoundary>
      <WorkBanner />
    </HostBoundary>
  </>
);
