/*
 * Pins down the lowest layer of the save format: the bytes the writer produces, the values the
 * reader gets back from them, and how it finds its way past unknown content. A field is a
 * four-byte key, its value and an end mark; objects have an opening and a closing mark, and a null
 * array is a lone zero byte without an end mark. Expected bytes are written as hex text. Reading
 * is tested on the writer's own output, whole and cut short, and on random nested fields from a
 * fixed seed.
 */
#include <gtest/gtest.h>

#include <array>
#include <random>

#include "save/stream/reader.h"
#include "save/stream/writer.h"
#include "tests/fixtures/hex.h"

namespace Tillory::Test {

using namespace FastSerializer;

// Takes a plain function pointer, to which lambdas without captures convert, and starts with a new
// writer, so the text holds nothing but what this one call wrote.
static std::string Hex(void (*write)(SerializationWriter& writer)) {
  SerializationWriter writer;
  write(writer);
  return Hex(writer.Bytes());
}

// Other apps of the family read every byte.
TEST(Stream, IsWrittenToTheByte) {
  using Writer = SerializationWriter;
  // Its bytes go out lowest first and so read 01020304 in the expected texts.
  constexpr int32_t key = 0x04030201;
  // Static, so that the lambdas below can use it without capturing it; with a capture they would
  // no longer convert to function pointers. Its length, 128, is the first that needs two bytes:
  // seven bits go into each, lowest first, and the top bit says that more follow, which gives 80
  // 01.
  static const std::string longText(128, 'x');
  static const std::vector<uint8_t> bytes{1, 2, 3, 4, 5, 6, 7, 8, 9, 10};
  const std::pair<std::string, void (*)(Writer&)> cases[] = {
      {"4A934AF5 01 FEFFFF7F", [](Writer& w) { w.SetBool(NameHash("enabled"), true); }},
      {"01020304 FE FEFFFF7F", [](Writer& w) { w.SetByte(key, 0xFE); }},
      {"01020304 C3A9 FEFFFF7F", [](Writer& w) { w.SetChar(key, u'é'); }},
      {"01020304 FEFF FEFFFF7F", [](Writer& w) { w.SetShort(key, -2); }},
      {"01020304 0000C0BF FEFFFF7F", [](Writer& w) { w.SetFloat(key, -1.5f); }},
      {"01020304 0100000000000080 FEFFFF7F", [](Writer& w) { w.SetLong(key, INT64_MIN + 1); }},
      {"01020304 01000000020000000300000000000280 FEFFFF7F",
       [](Writer& w) {
         // The four parts are written one after the other in the given order, each lowest byte
         // first, so the last one ends up as 00000280.
         w.SetDecimal(key, {1, 2, 3, 0x80020000});
       }},
      {"01020304 00 FEFFFF7F", [](Writer& w) { w.SetString(key, ""); }},
      {"01020304 03616263 FEFFFF7F", [](Writer& w) { w.SetString(key, "abc"); }},
      {"01020304 8001" + Hex(longText) + "FEFFFF7F", [](Writer& w) { w.SetString(key, longText); }},
      {"01020304 00", [](Writer& w) { w.SetNullArray(key); }},
      {"01020304 01 00000000 FEFFFF7F", [](Writer& w) { w.SetIntArray(key, {}); }},
      {"01020304 01 03000000 010203 FEFFFF7F", [](Writer& w) { w.SetByteArray(key, std::span(bytes).first(3)); }},
      {"01020304 01 01000000 C3A9 FEFFFF7F", [](Writer& w) { w.SetCharArray(key, std::array{u'é'}); }},
      {"01020304 01 02000000 00 0161 FEFFFF7F",
       [](Writer& w) {
         // The texts follow each other with just their lengths in front, 00 and then 01 61. The
         // one end mark belongs to the whole array.
         w.SetStringArray(key, std::array<std::string, 2>{"", "a"});
       }},
      {"01020304 FEFFFF7F", [](Writer& w) { w.EndValue(key); }},
      {"01020304 01000080 02000080", [](Writer& w) { w.StartObject(key), w.EndObject(); }},
  };
  for (auto& [expected, write] : cases) EXPECT_EQ(Hex(write), WithoutSpaces(expected));
}

// Reads one field with the given getter and checks that nothing is left. Then it cuts the same
// bytes at every shorter length, from 0 on, where reading the key or the value must throw. The
// writer must hold exactly one field.
template <class T>
static T Taken(SerializationWriter& writer, T (SerializationReader::*get)()) {
  SerializationReader reader(writer.Bytes());
  reader.ReadInt();
  T value = (reader.*get)();
  EXPECT_EQ(reader.Left(), 0u);
  for (size_t length = 0; length < writer.Size(); ++length) {
    SerializationReader cut(writer.Bytes().substr(0, length));
    EXPECT_THROW((cut.ReadInt(), (cut.*get)()), DamagedSave) << length << " of " << writer.Size() << " bytes";
  }
  // Empties the writer, so that the next field written to it stands alone again.
  writer.Take();
  return value;
}

TEST(Stream, IsReadAsWrittenAndNeverBeyondItsEnd) {
  using Reader = SerializationReader;
  SerializationWriter writer;
  writer.SetChar(1, u'€');
  EXPECT_EQ(Taken(writer, &Reader::GetChar), u'€');
  writer.SetUshort(1, 65535);
  EXPECT_EQ(Taken(writer, &Reader::GetUShort), 65535);
  writer.SetDouble(1, 1e300);
  EXPECT_EQ(Taken(writer, &Reader::GetDouble), 1e300);
  // The byte FF can't occur in UTF-8, so it comes back as U+FFFD, with the text around it
  // unharmed.
  writer.SetString(1, "Über\xFF!");
  EXPECT_EQ(Taken(writer, &Reader::GetString), "Über\uFFFD!") << "what is no text is replaced";
  writer.SetBoolArray(1, std::array<Flag, 2>{true, false});
  EXPECT_TRUE(Taken(writer, &Reader::GetBoolArray)->front());
  writer.SetStringArray(1, std::array<std::string, 2>{"a", "bc"});
  EXPECT_EQ(Taken(writer, &Reader::GetStringArray), (std::vector<std::string>{"a", "bc"}));
  writer.SetNullArray(1);
  EXPECT_EQ(Taken(writer, &Reader::GetIntArray), std::nullopt);
  // More than there is: refused before anything is made for it.
  writer.StartArray(1, 0x7FFFFFF0);
  EXPECT_THROW((Reader(writer.Bytes()).ReadInt(), Reader(writer.Bytes()).GetLongArray()), DamagedSave);
}

// Other apps save members that this one doesn't know. What follows must be found again.
TEST(Stream, SkipsWhatItDoesNotKnow) {
  std::mt19937 random(7);
  // Gives 0 to count - 1, so count must be at least 1.
  auto number = [&](int count) { return static_cast<int>(random() % count); };
  // Two times in three any 32 bits, otherwise a small number from -4 to 15, which is more easily
  // mistaken for a length, a flag or a count.
  auto any = [&] { return number(3) ? static_cast<int32_t>(random()) : number(20) - 4; };
  std::vector<int32_t> numbers;
  std::vector<std::string> texts;
  SerializationWriter writer;
  auto writeAny = [&](auto& self, int depth) -> void {
    // Behind the last byte of this key, 1 looks like the start of an object.
    int32_t key = number(4) ? any() : NameHash("time");
    numbers.resize(number(5));
    texts.resize(number(5));
    for (auto& each : numbers) each = any();
    for (auto& each : texts) each = std::string(number(40), 'a' + static_cast<char>(number(26)));
    // Cases 12 and up open objects, and two of them call this function again. Beyond depth 3 only
    // 0 to 11 can come up, so the nesting ends.
    switch (number(depth > 3 ? 12 : 15)) {
      case 0:
        return writer.SetBool(key, number(2));
      case 1:
        return writer.SetByte(key, static_cast<uint8_t>(any()));
      case 2:
        return writer.SetShort(key, static_cast<int16_t>(any()));
      case 3:
        return writer.SetInt(key, any());
      case 4:
        // An ordinary number that has the same bytes as a mark. Whoever skips the field must not
        // take it for one.
        return writer.SetInt(key, number(2) ? Markers::endValue : Markers::startObject);
      case 5:
        return writer.SetLong(key, static_cast<int64_t>(any()) << number(32));
      case 6:
        return writer.SetFloat(key, static_cast<float>(number(100)) / 4);
      case 7:
        return writer.SetString(key, texts.empty() ? "" : texts[0]);
      case 8:
        return writer.SetNullArray(key);
      case 9:
        return writer.SetIntArray(key, numbers);
      case 10:
        return writer.SetStringArray(key, texts);
      case 11:
        return writer.EndValue(key);
      case 12:
        writer.StartObject(key);
        // An object without keys, just bare floats, so it can't be skipped by looking for fields
        // in it.
        writer.Write(Vector3(static_cast<float>(number(9)), 0.5f, 1));
        return writer.EndObject();
      case 13:
        writer.StartObject(key);
        for (int i = number(4); i > 0; --i) self(self, depth + 1);
        if (number(2)) writer.SetFloat(NameHash("time"), 1);
        return writer.EndObject();
      default:
        writer.StartObject(key);
        int count = number(4);
        // A list as components save it: the count, then for each element either a lone end mark
        // for none or an object.
        writer.Write(count);
        for (; count > 0; --count) {
          if (!number(3)) {
            writer.EndValue();
            continue;
          }
          writer.StartObject();
          self(self, depth + 1);
          writer.EndObject();
        }
        writer.EndObject();
    }
  };
  constexpr int32_t known = NameHash("known");
  for (int i = 0; i < 10000; ++i) {
    writer.Take();
    writeAny(writeAny, 0);
    // The known field comes after the random one, so it's found only if that was skipped to the
    // exact byte.
    writer.SetInt(known, i);
    // Closes an object that was never opened here: ReadFields expects to stand behind the opening
    // mark and reads up to the closing one.
    writer.EndObject();
    SerializationReader reader(writer.Bytes());
    int value = -1;
    // For another key the callback returns false without having read anything, which leaves the
    // skipping to ReadFields. For the known one it takes the value, and the comma makes the result
    // true whatever the number is, even 0.
    reader.ReadFields([&](int32_t key) { return key == known && (value = reader.GetInt(), true); }, {{known}});
    ASSERT_EQ(value, i) << Hex(writer.Bytes());
  }
}

}
