/*
 * Draws the theme's colours, text styles and depths straight from the theme objects, so a changed
 * value shows here without an edit. Text styles and depths are read with Object.entries and new
 * ones appear by themselves, while colours are listed by hand.
 */
import { View } from 'react-native';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, depth, radius, space, type } from '#/design/theme';
import { Specimen } from '#/gallery/Specimen';

/**
 * A new colour has to be added here to be seen. The first name of a row is also the row's key, so
 * no two rows may start alike. The const assertion keeps the names literal, which lets
 * colors[name] type-check.
 */
const SWATCHES = [
  ['text', 'textDim', 'textFaint', 'placeholder'],
  ['accent', 'accentStrong', 'accentSoft', 'irisLine'],
  ['success', 'successText', 'successSoft', 'go'],
  ['warning', 'warnText', 'warnSoft', 'info'],
  ['danger', 'dangerText', 'dangerSoft', 'dangerStrong'],
  ['bg', 'surface', 'surface2', 'surface3'],
  ['float', 'hover', 'pressed', 'border'],
] as const;

/**
 * In the depth boxes the level is spread first, so the size, corners and background written after
 * it win over fields of the same name in the level.
 */
export const Tokens = () => (
  <>
    <Specimen title="Colours">
      {SWATCHES.map((row) => (
        <View key={row[0]} style={{ flexDirection: 'row', gap: space(2) }}>
          {row.map((name) => (
            <View key={name} style={{ flex: 1, gap: space(1) }}>
              <View
                style={{
                  height: 40,
                  borderRadius: radius.sm,
                  backgroundColor: colors[name],
                  borderWidth: 1,
                  borderColor: colors.hairline,
                }}
              />
              <Text numberOfLines={1} maxFontSizeMultiplier={1.2} style={type.caption}>
                {verbatim(name)}
              </Text>
            </View>
          ))}
        </View>
      ))}
    </Specimen>
    <Specimen title="Type">
      {Object.entries(type).map(([name, style]) => (
        <Text key={name} style={style}>
          {verbatim(`${name}: quick, calm, precise`)}
        </Text>
      ))}
    </Specimen>
    <Specimen title="Depth" across>
      {Object.entries(depth).map(([name, level]) => (
        <View
          key={name}
          style={{
            ...level,
            flex: 1,
            height: 88,
            margin: space(2),
            borderRadius: radius.lg,
            alignItems: 'center',
            justifyContent: 'center',
            backgroundColor: colors.float,
          }}
        >
          <Text style={type.small}>{verbatim(name)}</Text>
        </View>
      ))}
    </Specimen>
  </>
);
