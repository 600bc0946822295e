// An empty table of contents, in place of the 30 MB that ICU knows of all languages: `native/intl.ts` asks Node.js.
#include <unicode/udata.h>
#include <unicode/utypes.h>

struct Contents {
  uint16_t size;
  uint8_t magic[2];
  UDataInfo info;
  char padding[8];
  uint32_t count, reserved;
};

extern "C" __attribute__((visibility("default"))) alignas(16) const Contents U_ICUDATA_ENTRY_POINT = {
    32, {0xda, 0x27}, {sizeof(UDataInfo), 0, U_IS_BIG_ENDIAN, U_CHARSET_FAMILY, sizeof(UChar), 0, {'T', 'o', 'C', 'P'}, {1}, {0}}, {}, 0, 0};
