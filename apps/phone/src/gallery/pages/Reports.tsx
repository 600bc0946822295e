/*
 * Puts the ways of telling the makers about a problem on one gallery page. Two buttons call the
 * report openers with fixed arguments, while ReportSheet stands beside them without props, so the
 * page itself hands nothing from the one to the other. The second specimen does keep state here:
 * whether the sample picture is attached.
 */
import { useState } from 'react';
import { Button } from '#/design/buttons/Button';
import { verbatim } from '#/design/text/verbatim';
import { openAnswerReport, openReport } from '#/features/reports/open-report';
import { ReportSheet } from '#/features/reports/ReportSheet';
import { ScreenshotRow } from '#/features/reports/ScreenshotRow';
import { Specimen } from '#/gallery/Specimen';

/** A grey point. */
const PICTURE = {
  mime: 'image/jpeg',
  base64:
    '/9j/4AAQSkZJRgABAQEASABIAAD/2wBDAP//////////////////////////////////////////////////////////////////////////////////////wAALCAABAAEBAREA/8QAFAABAAAAAAAAAAAAAAAAAAAAA//EABQQAQAAAAAAAAAAAAAAAAAAAAD/2gAIAQEAAD8AN//Z',
} as const;

export function Reports() {
  // Removing the picture swaps the row for a button that sets this back to true, so the specimen
  // can be repeated without reloading.
  const [hasPicture, setPicture] = useState(true);
  return (
    <>
      <Specimen title="Telling the makers">
        <Button kind="secondary" title={verbatim('A problem')} onPress={() => void openReport('/sessions')} />
        <Button
          kind="secondary"
          title={verbatim('A wrong answer')}
          onPress={() => openAnswerReport('answer', '/session/[id]')}
        />
        <ReportSheet />
      </Specimen>
      <Specimen title="The picture that goes with it">
        {hasPicture ? (
          <ScreenshotRow picture={PICTURE} onRemove={() => setPicture(false)} />
        ) : (
          <Button kind="secondary" title={verbatim('Attach again')} onPress={() => setPicture(true)} />
        )}
      </Specimen>
    </>
  );
}
