/*
 * Cuts installed fonts down to the letters that the game's texts can need. BakeFonts gathers these
 * letters, shares them out among the faces of each font, and then cuts each face once for all
 * fonts that use it. The cutting is HarfBuzz's; its objects are counted references, so each one
 * that is created here must be destroyed here too.
 */
#include "tools/bake/fonts.h"

#include <hb-ot.h>
#include <hb-subset.h>

#include <filesystem>
#include <map>
#include <set>

#include "engine/drawing/font_face.h"
#include "engine/drawing/text_letters.h"

namespace Tillory {

using Letters = std::set<char32_t>;

// Raise it when fonts come out differently.
constexpr int fontBaking = 1;

// JSON may write a character as "\u00e4".
static void AddEscapedLetters(std::string_view text, Letters& letters) {
  for (size_t at = text.find("\\u"); at != text.npos; at = text.find("\\u", at + 2))
    letters.insert(static_cast<char32_t>(std::strtoul(std::string(text.substr(at + 2, 4)).c_str(), nullptr, 16)));
}

// Some ranges are always in, whether a text has them or not: plain ASCII, accented Latin, Cyrillic
// and common punctuation. The texts add the rest.
static Letters FindUsedLetters(const std::vector<std::string>& files) {
  Letters letters{brokenLetter};
  for (auto [first, last] :
       {std::pair{U' ', U'~'}, {U'\u00A0', U'\u017F'}, {U'\u0400', U'\u045F'}, {U'\u2010', U'\u2026'}})
    for (char32_t letter = first; letter <= last; ++letter) letters.insert(letter);
  letters.insert({U'€', U'№', U'ẞ'});
  for (auto& file : files) {
    const std::string text = ReadWholeFile(file);
    if (file.ends_with(".json")) AddEscapedLetters(text, letters);
    for (std::string_view rest = text; !rest.empty();) {
      // A byte below 128 is a whole letter in UTF-8 and is in the first range or a control
      // character, so it can be passed over without decoding.
      if (static_cast<unsigned char>(rest[0]) < 128) {
        rest.remove_prefix(1);
      } else {
        letters.insert(TakeLetter(rest));
      }
    }
  }
  return letters;
}

// The face keeps its own reference to the blob, so ours can go at once. The caller must destroy
// the face.
static hb_face_t* OpenFontFile(const std::string& path) {
  hb_blob_t* blob = hb_blob_create_from_file(path.c_str());
  hb_face_t* face = hb_face_create(blob, 0);
  hb_blob_destroy(blob);
  return face;
}

// Returns "" when the font can't be cut; the caller makes a fault of that.
static std::string CutFontFile(hb_face_t* face, const Letters& letters) {
  hb_subset_input_t* input = hb_subset_input_create_or_fail();
  for (char32_t letter : letters) hb_set_add(hb_subset_input_unicode_set(input), letter);
  hb_subset_input_set_flags(input, HB_SUBSET_FLAGS_NO_HINTING | HB_SUBSET_FLAGS_NOTDEF_OUTLINE);
  // Letters that change beside others, and Chinese characters by language.
  hb_set_t* features = hb_subset_input_set(input, HB_SUBSET_SETS_LAYOUT_FEATURE_TAG);
  // The set comes filled with HarfBuzz's defaults. It is emptied so that only the features named
  // here stay.
  hb_set_clear(features);
  for (const char* feature : {"kern", "liga", "ccmp", "mark", "mkmk", "locl"})
    hb_set_add(features, hb_tag_from_string(feature, 4));
  // A cut font may not go by the old one's name, but says whose work it is and under which licence.
  hb_set_t* names = hb_subset_input_set(input, HB_SUBSET_SETS_NAME_ID);
  hb_set_clear(names);
  for (hb_ot_name_id_t name : {HB_OT_NAME_ID_COPYRIGHT, HB_OT_NAME_ID_LICENSE, HB_OT_NAME_ID_LICENSE_URL})
    hb_set_add(names, name);

  std::string content;
  if (hb_face_t* cut = hb_subset_or_fail(face, input)) {
    hb_blob_t* blob = hb_face_reference_blob(cut);
    unsigned size = 0;
    const char* data = hb_blob_get_data(blob, &size);
    // The data belongs to the blob, so it is copied before the blob goes.
    content.assign(data, size);
    hb_blob_destroy(blob);
    hb_face_destroy(cut);
  }
  hb_subset_input_destroy(input);
  return content;
}

std::vector<BakingError> BakeFonts(const std::string& out, const std::vector<FontSource>& fonts,
                                   const std::vector<std::string>& texts, const BakeCache& cache) {
  std::vector<BakingError> errors;
  if (fonts.empty()) return errors;
  std::map<std::string, std::string> installed;
  // If several folders have a file of the same name, the first one found is kept.
  for (auto& entry : std::filesystem::recursive_directory_iterator("/usr/share/fonts"))
    installed.emplace(entry.path().filename(), entry.path());

  const Letters used = FindUsedLetters(texts);
  std::map<std::string, std::pair<hb_face_t*, Letters>> wanted;
  for (auto& font : fonts) {
    if (font.faces.empty()) errors.push_back({font.file, font.line, "a font needs faces"});
    // Faces are asked in their order, and each takes the letters it has out of what is left. If
    // the first has "A", a second that has it too doesn't get it from this font.
    Letters left = used;
    for (auto& name : font.faces) {
      auto path = installed.find(name);
      if (path == installed.end()) {
        errors.push_back({font.file, font.line, "no font file " + name + " is installed"});
        continue;
      }
      auto [face, isNew] = wanted.try_emplace(name);
      // Fonts may share a face. It is opened once, and its letters are the sum of what each of
      // these fonts needs from it.
      if (isNew) face->second.first = OpenFontFile(path->second);
      hb_set_t* known = hb_set_create();
      hb_face_collect_unicodes(face->second.first, known);
      std::erase_if(left, [&](char32_t letter) {
        if (!hb_set_has(known, letter)) return false;
        face->second.second.insert(letter);
        return true;
      });
      hb_set_destroy(known);
    }
  }
  std::filesystem::create_directories(out + "/fonts");
  for (auto& entry : std::filesystem::directory_iterator(out + "/fonts")) {
    // Fonts that nobody wants any more are removed from the output.
    if (!wanted.contains(entry.path().filename())) std::filesystem::remove(entry.path());
  }
  for (auto& [name, face] : wanted) {
    const std::u32string letters(face.second.begin(), face.second.end());
    const std::string& file = installed[name];
    // Changes with the letters, the font file's path, size or time, and fontBaking, so a cut font
    // from the cache fits them all. The letters come from a sorted set, so the same ones give the
    // same key.
    const uint64_t key =
        ContentHash({reinterpret_cast<const char*>(letters.data()), letters.size() * sizeof(char32_t)},
                    ContentHash(Text("font ", fontBaking, " ", file, " ", std::filesystem::file_size(file), " ",
                                     std::filesystem::last_write_time(file).time_since_epoch().count())));
    std::string content = cache.Find(key);
    if (content.empty()) {
      content = CutFontFile(face.first, face.second);
      cache.Keep(key, content);
    }
    // Comes before the test for a failed cut, so that the face is released either way.
    hb_face_destroy(face.first);
    if (content.empty()) {
      // Several fonts may want this face, so the fault is told at the first font of all.
      errors.push_back({fonts[0].file, fonts[0].line, "the font file " + name + " can't be cut"});
      continue;
    }
    // Packing happens after the cache, which holds the cut font as HarfBuzz gave it.
    WriteIfChanged(out + "/fonts/" + name, PackFontFile(content));
  }
  return errors;
}

}
