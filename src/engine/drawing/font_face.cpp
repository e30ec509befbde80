/*
 * Reads font files, turns text into placed glyphs with HarfBuzz, and draws the glyphs with
 * FreeType into pages shared by all faces. Find opens a file once and keeps the face for the rest
 * of the run. Shape gives glyph numbers and places as shares of the text size, and Picture takes
 * such a number and returns its picture, which Draw makes when it isn't in the store yet. Pages
 * and pictures are thrown away together, at the start of a frame.
 */
#include "engine/drawing/font_face.h"

#include <ft2build.h>
#include <hb-ot.h>
#include <hb.h>

#include <fstream>
#include <unordered_map>
#include FT_FREETYPE_H
#include FT_GLYPH_H
#include FT_STROKER_H

#include "engine/content/baked.h"
#include "engine/content/resources.h"
#include "engine/drawing/painter.h"

namespace Tillory {

// The length goes in too, so files of different length begin with different marks.
static uint64_t FontFileMark(std::string_view file) {
  uint64_t mark = 14695981039346656037u + file.size();
  for (unsigned char byte : file) mark = (mark ^ byte) * 1099511628211u;
  return mark;
}

std::string PackFontFile(std::string_view file) {
  ByteWriter writer;
  writer.Put(FontFileMark(file));
  writer.bytes += file;
  return std::move(writer.bytes);
}

std::string UnpackFontFile(std::string_view packed) {
  uint64_t mark;
  // There must be at least one byte after the mark.
  if (packed.size() <= sizeof mark) return {};
  // Copied, as the bytes of a string needn't be aligned for a 64-bit number.
  std::memcpy(&mark, packed.data(), sizeof mark);
  packed.remove_prefix(sizeof mark);
  return mark == FontFileMark(packed) ? std::string(packed) : "";
}

struct FontFace::Handles {
  FT_Face drawing = nullptr;
  hb_font_t* shaping = nullptr;
  float unitsPerSize = 1000;
};

FontFace::FontFace() : handles(std::make_unique<Handles>()) {}
FontFace::~FontFace() {
  // HarfBuzz accepts null here, which is what a face has whose Open failed. Both handles read from
  // content, so they go before it does.
  hb_font_destroy(handles->shaping);
  if (handles->drawing) FT_Done_Face(handles->drawing);
}

static FT_Library FontLibrary() {
  static FT_Library library = [] {
    FT_Library made = nullptr;
    if (FT_Init_FreeType(&made) != 0) LogError("Fonts can't be read");
    return made;
  }();
  return library;
}

FontFace* FontFace::Find(const std::string& file) {
  // Not freed at exit, so pointers to faces stay good for the whole run.
  static auto& faces = *std::make_unique<std::unordered_map<std::string, std::unique_ptr<FontFace>>>().release();
  std::string path = Resources::Folder() + "/fonts/" + file;
  // A file that can't be used keeps its empty entry, so it is read and warned about only once.
  auto [known, isNew] = faces.try_emplace(path);
  if (isNew) {
    std::ifstream stream(path, std::ios::binary);
    std::unique_ptr<FontFace> face(new FontFace);
    if (face->Open(UnpackFontFile(std::string{std::istreambuf_iterator<char>(stream), {}}))) {
      // The map only grows, so this number is unique to the face; Picture puts it into its key.
      face->place = static_cast<uint32_t>(faces.size());
      known->second = std::move(face);
    } else {
      LogWarning("A font can't be used: ", path, " is missing or damaged");
    }
  }
  return known->second.get();
}

bool FontFace::Open(std::string file) {
  // FreeType and HarfBuzz both read from these bytes without copying them, so they must stay in
  // place as long as the handles.
  content = std::move(file);
  if (content.empty() || !FontLibrary()) return false;
  auto* bytes = reinterpret_cast<const FT_Byte*>(content.data());
  if (FT_New_Memory_Face(FontLibrary(), bytes, static_cast<FT_Long>(content.size()), 0, &handles->drawing) != 0 ||
      !FT_IS_SCALABLE(handles->drawing) || handles->drawing->units_per_EM == 0)
    return false;
  handles->unitsPerSize = handles->drawing->units_per_EM;

  hb_blob_t* blob =
      hb_blob_create(content.data(), static_cast<unsigned>(content.size()), HB_MEMORY_MODE_READONLY, nullptr, nullptr);
  hb_face_t* face = hb_face_create(blob, 0);
  handles->shaping = hb_font_create(face);  // measures in the units of the file
  // The font holds on to the face and the face to the blob, so these two references can be given
  // back at once.
  hb_face_destroy(face);
  hb_blob_destroy(blob);
  return true;
}

bool FontFace::Has(char32_t character) const {
  hb_codepoint_t glyph = 0;
  return hb_font_get_nominal_glyph(handles->shaping, character, &glyph);
}

static hb_language_t& TextLanguage() {
  static hb_language_t language = hb_language_from_string("en", -1);
  return language;
}

// Holds for all faces, from the next Shape on.
void SetTextLanguage(std::string_view code) {
  TextLanguage() = hb_language_from_string(code.data(), static_cast<int>(code.size()));
}

// Adds to the end of the list and doesn't clear it. An advance of 600 in a font of 1000 units
// comes out as 0.6 of the text size.
void FontFace::Shape(std::u32string_view text, std::vector<ShapedGlyph>& glyphs) const {
  static hb_buffer_t* buffer = hb_buffer_create();
  hb_buffer_clear_contents(buffer);
  hb_buffer_add_codepoints(buffer, reinterpret_cast<const hb_codepoint_t*>(text.data()), static_cast<int>(text.size()),
                           0, -1);
  hb_buffer_guess_segment_properties(buffer);
  // Comes after the guess, which fills in the script but would also choose a direction of its own.
  hb_buffer_set_direction(buffer, HB_DIRECTION_LTR);
  hb_buffer_set_language(buffer, TextLanguage());
  hb_shape(handles->shaping, buffer, nullptr, 0);
  unsigned count = 0;
  const hb_glyph_info_t* infos = hb_buffer_get_glyph_infos(buffer, &count);
  const hb_glyph_position_t* positions = hb_buffer_get_glyph_positions(buffer, &count);
  for (unsigned i = 0; i < count; ++i) {
    Vector2 offset{static_cast<float>(positions[i].x_offset), static_cast<float>(positions[i].y_offset)};
    // The cluster is the index of the glyph's first character in the text, since whole code points
    // were put in.
    glyphs.push_back({infos[i].codepoint, static_cast<int>(infos[i].cluster), offset / handles->unitsPerSize,
                      static_cast<float>(positions[i].x_advance) / handles->unitsPerSize});
  }
}

// ---- Pictures

namespace {
// Glyphs stand in rows on a few pages, each with a clear pixel around it.
struct GlyphStore {
  std::vector<std::unique_ptr<Surface>> pages;
  // Where the next glyph goes on the last page, and the height of the tallest one in its row.
  int x = 0, y = 0, rowHeight = 0;
  std::unordered_map<uint64_t, GlyphPicture> pictures;
  int64_t frame = -1;
};
}

static constexpr int glyphPageSize = 512;
static constexpr size_t glyphPagesToKeep = 12;
static constexpr int largestGlyph = 256;

static GlyphStore& GetGlyphs() {
  static auto* store = std::make_unique<GlyphStore>().release();  // graphics may be gone at exit
  return *store;
}

// Sizes near one another share a picture, so that a text that grows isn't drawn anew in each frame.
static int SharedGlyphSize(float pixels) {
  int size = static_cast<int>(std::ceil(std::min(pixels, static_cast<float>(largestGlyph)) - 0.01f)), step = 1;
  while (size >= step * 32) step *= 2;
  // Rounds up to a multiple of step, which doubles with the size: 51 pixels have a step of 2 and
  // give 52, 101 have 4 and give 104. Nothing gets larger than 256; bigger texts have to stretch
  // that picture.
  return (size + step - 1) / step * step;
}

const GlyphPicture& FontFace::Picture(uint32_t glyph, float pixels, bool isBold, bool isItalic) const {
  static const GlyphPicture nothing;
  // Written this way round, the test also turns away a size that isn't a number. Glyph numbers
  // above 16 bits would run into the size in the key.
  if (!(pixels >= 1) || glyph > 0xFFFF) return nothing;
  GlyphStore& store = GetGlyphs();
  // Only the first text of a frame may clear the pages: others have shown theirs already.
  if (std::exchange(store.frame, Clock::Frame()) != Clock::Frame() && store.pages.size() > glyphPagesToKeep) {
    // The pictures point into the pages, so they go with them. A reference that Picture returned
    // thus holds for the rest of its frame, but not beyond.
    store.pages.clear();
    store.pictures.clear();
  }
  int size = SharedGlyphSize(pixels);
  // Bits 0 to 15 hold the glyph, 16 to 31 the size, 32 bold, 33 italic, and the face's number
  // comes above them.
  uint64_t key = glyph | static_cast<uint64_t>(size) << 16 | static_cast<uint64_t>(isBold) << 32 |
                 static_cast<uint64_t>(isItalic) << 33 | static_cast<uint64_t>(place) << 34;
  auto [known, isNew] = store.pictures.try_emplace(key);
  // A glyph that came out empty is kept as well and isn't tried again until the store is cleared.
  if (isNew) known->second = Draw(glyph, size, isBold, isItalic);
  return known->second;
}

// Finds room for a picture that was just drawn.
static GlyphPicture PlaceGlyph(const FT_BitmapGlyphRec& glyph, int size) {
  const FT_Bitmap& bitmap = glyph.bitmap;
  // One clear pixel on each side, so that smoothing at the edge doesn't pick up a neighbour.
  int width = static_cast<int>(bitmap.width) + 2, height = static_cast<int>(bitmap.rows) + 2;
  // A space has no pixels and needs no room.
  if (width == 2 || height == 2 || width > glyphPageSize || height > glyphPageSize) return {};

  GlyphStore& store = GetGlyphs();
  if (store.x + width > glyphPageSize) {
    store.x = 0;
    store.y += std::exchange(store.rowHeight, 0);
  }
  // Also true right after the store was cleared, and then the place starts again from the corner.
  if (store.pages.empty() || store.y + height > glyphPageSize) {
    // Its own clear pixels: clearing it would change what is being drawn into.
    std::vector<Color32> clear(static_cast<size_t>(glyphPageSize) * glyphPageSize, Color32(0, 0, 0, 0));
    store.pages.push_back(std::make_unique<Surface>(glyphPageSize, glyphPageSize, clear.data()));
    store.x = store.y = store.rowHeight = 0;
  }
  std::vector<Color32> pixels(static_cast<size_t>(width) * height, Color32(0, 0, 0, 0));
  for (int y = 0; y < height - 2; ++y) {
    const uint8_t* row = bitmap.buffer + static_cast<ptrdiff_t>(y) * bitmap.pitch;
    // FreeType's rows come from the top, those of the page from below. With 10 rows the height is
    // 12: row 0 goes to 10 and row 9 to 1, while 0 and 11 stay clear.
    Color32* out = &pixels[static_cast<size_t>(height - 2 - y) * width + 1];
    // White, already multiplied by how much of the pixel is covered.
    for (int x = 0; x < width - 2; ++x) out[x] = {row[x], row[x], row[x], row[x]};
  }
  Surface& page = *store.pages.back();
  page.WriteUnseen(store.x, store.y, width, height, pixels.data());

  GlyphPicture picture;
  picture.surface = &page;
  picture.part = {static_cast<float>(store.x), static_cast<float>(store.y), static_cast<float>(width),
                  static_cast<float>(height)};
  auto share = [&](int value) { return static_cast<float>(value) / static_cast<float>(size); };
  // Measured from the pen's place on the baseline, clear border included. With 20 rows, a top of
  // 20 and size 32, the lower edge is (20 + 1 - 22) / 32, one pixel below the baseline.
  picture.place = {share(glyph.left - 1), share(glyph.top + 1 - height), share(width), share(height)};
  store.x += width;
  store.rowHeight = std::max(store.rowHeight, height);
  return picture;
}

GlyphPicture FontFace::Draw(uint32_t glyph, int size, bool isBold, bool isItalic) const {
  FT_Face face = handles->drawing;
  // The face is shared by all sizes, so the size is set each time. The stroker needs outlines,
  // hence no ready-made bitmaps.
  if (FT_Set_Pixel_Sizes(face, 0, size) != 0 || FT_Load_Glyph(face, glyph, FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP) != 0)
    return {};
  FT_Glyph shape = nullptr;
  if (FT_Get_Glyph(face->glyph, &shape) != 0) return {};
  // A round pen goes around the letter: that takes off its corners, and a wider one makes it bold.
  static FT_Stroker pen = [] {
    FT_Stroker made = nullptr;
    FT_Stroker_New(FontLibrary(), &made);
    return made;
  }();
  // FreeType counts in 64ths of a pixel and wants the radius: a pen of 0.05 at size 40 is 2 pixels
  // or 128 wide, so the radius is 64.
  float width = PenWidth(isBold) * static_cast<float>(size) * 64;
  FT_Stroker_Set(pen, static_cast<FT_Fixed>(width / 2), FT_STROKER_LINECAP_ROUND, FT_STROKER_LINEJOIN_ROUND, 0);
  // Keeps just the outer border, filled later as the letter, and replaces the shape by it.
  FT_Glyph_StrokeBorder(&shape, pen, false, true);
  // In 16.16 numbers, where 0x10000 is 1: 0x3400 moves each point to the right by about 0.2 of its
  // height.
  FT_Matrix slant{0x10000, 0x3400, 0, 0x10000};
  if (isItalic) FT_Glyph_Transform(shape, &slant, nullptr);
  GlyphPicture picture;
  if (FT_Glyph_To_Bitmap(&shape, FT_RENDER_MODE_NORMAL, nullptr, true) == 0)
    picture = PlaceGlyph(*reinterpret_cast<FT_BitmapGlyph>(shape), size);
  // A successful rendering has put the bitmap in place of the outline and freed that, so this
  // frees whichever is left. PlaceGlyph has copied the pixels by then.
  FT_Done_Glyph(shape);
  return picture;
}

}
