#pragma once
#include <cstring>
#include <random>
#include <string>

#include "save/stream.h"

namespace Tillory::Test {

// What becomes of saved bytes on broken disks and in the hands of others: wrong bits, numbers that count too much,
// references that lead elsewhere, markers out of place, parts that lack or are there twice, and an early end.
inline std::string Damage(std::string bytes, std::mt19937& random) {
  using FastSerializer::Markers;
  static constexpr int32_t numbers[] = {0,
                                        1,
                                        -1,
                                        500,
                                        0x7FFFFFF0,
                                        INT32_MIN,
                                        0x1000000,
                                        Markers::endValue,
                                        1 << 16,
                                        Markers::startObject,
                                        Markers::endObject};
  for (int changes = random() % 3 + 1; changes > 0 && bytes.size() > 8; --changes) {
    size_t place = random() % (bytes.size() - 4), other = random() % (bytes.size() - 4);
    if (random() % 2) {  // most numbers that others depend on stand beside a marker
      int32_t marker = random() % 2 ? Markers::startObject : Markers::endObject;
      size_t found = bytes.find({reinterpret_cast<char*>(&marker), sizeof marker}, place);
      if (found != std::string::npos && found >= 4 && found + 8 <= bytes.size()) place = found + 4 * (random() % 3) - 4;
    }
    switch (random() % 8) {
      case 0:
      case 1:
        bytes[place] ^= static_cast<char>(1 << random() % 8);
        break;
      case 2:
        bytes[place] = static_cast<char>(random());
        break;
      case 3:
        std::memcpy(&bytes[place], &numbers[random() % std::size(numbers)], 4);
        break;
      case 4:
        std::memmove(&bytes[place], &bytes[other], 4);
        break;
      case 5:
        bytes.insert(place, bytes.substr(other, random() % 200));
        break;
      case 6:
        bytes.erase(place, random() % 20);
        break;
      default:
        if (random() % 4 == 0) bytes.resize(place);
    }
  }
  return bytes;
}

}
