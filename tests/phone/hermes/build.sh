#!/bin/sh
# Builds the phone's JavaScript engine as a program for Linux, `phone-engine`: `HERMES` names it to the journeys. Take the
# sources of Hermes in the version that `node_modules/react-native/sdks/.hermesv1version` says, and build them first:
#
#   cmake -S hermes -B hermes/build -G Ninja -DCMAKE_BUILD_TYPE=Release && ninja -C hermes/build hermes
#   tests/phone/hermes/build.sh hermes hermes/build
set -e
from=$(realpath "$1") built=$(realpath "$2")
cd "$(dirname "$0")"
c++ -std=c++17 -O2 -I"$from/API" -I"$from/API/jsi" -I"$from/public" engine.cpp no-icu-data.cpp \
  "$built/lib/libhermesvm_a.a" "$built"/external/boost/*/libs/context/libboost_context.a "$built/jsi/libjsi.a" \
  -l:libicui18n.a -l:libicuuc.a -static-libstdc++ -static-libgcc -ldl -lpthread -Wl,--gc-sections -s -o phone-engine
