/*
 * Turns pixels into PNG and JPG files and back, by libpng's simplified interface and by libjpeg.
 * DecodeImage picks the decoder by the first two bytes, and what can't be read comes back without
 * pixels. Errors of libjpeg leave by a long jump, so ReadJpg and WriteJpg work on objects that
 * belong to their callers, which clean up on success and failure alike.
 */
#include "engine/drawing/image_files.h"

#include <jpeglib.h>
#include <png.h>

#include <csetjmp>
#include <cstdio>
#include <cstdlib>

namespace Tillory {

std::string EncodePng(int width, int height, const std::vector<Color32>& pixels) {
  png_image image{};
  image.version = PNG_IMAGE_VERSION;
  image.width = static_cast<png_uint_32>(width);
  image.height = static_cast<png_uint_32>(height);
  image.format = PNG_FORMAT_RGBA;
  // Compresses faster, at the price of a larger file.
  image.flags = PNG_IMAGE_FLAG_FAST;
  // A negative stride means that the lowest row comes first.
  int stride = -width * 4;
  // An upper bound, so one call is enough. Writing puts the true length into `size`, and the
  // string is cut to it.
  png_alloc_size_t size = PNG_IMAGE_PNG_SIZE_MAX(image);
  std::string file(size, '\0');
  if (!png_image_write_to_memory(&image, file.data(), &size, 0, pixels.data(), stride, nullptr)) return {};
  file.resize(size);
  return file;
}

static DecodedImage DecodePng(std::string_view file, unsigned largestSide) {
  DecodedImage result;
  png_image image{};
  image.version = PNG_IMAGE_VERSION;
  if (!png_image_begin_read_from_memory(&image, file.data(), file.size())) return result;
  // The header is known by now but no pixels are unpacked, so an image that is too large costs no
  // memory.
  if (image.width <= largestSide && image.height <= largestSide) {
    image.format = PNG_FORMAT_RGBA;
    int width = static_cast<int>(image.width), height = static_cast<int>(image.height);
    std::vector<Color32> pixels(static_cast<size_t>(width) * height);
    if (png_image_finish_read(&image, nullptr, pixels.data(), -width * 4, nullptr))
      result = {width, height, std::move(pixels)};
  }
  // Reading to the end frees this by itself, but an image that was refused for its size has not
  // come that far.
  png_image_free(&image);
  return result;
}

namespace {
// The library ends the program on an error unless it is led out of its call.
struct JpgErrors {
  // Has to stay the first member: Leave gets a pointer to it and casts that to the whole struct.
  jpeg_error_mgr manager;
  std::jmp_buf exit;

  static void Leave(j_common_ptr file) { std::longjmp(reinterpret_cast<JpgErrors*>(file->err)->exit, 1); }
  jpeg_error_mgr* Begin() {
    jpeg_std_error(&manager);
    manager.error_exit = &Leave;
    manager.output_message = [](j_common_ptr) {};
    return &manager;
  }
};
}

static bool WriteJpg(jpeg_compress_struct& jpg, int width, int height, const std::vector<Color32>& pixels, int quality,
                     std::vector<JSAMPLE>& row, unsigned char*& bytes, unsigned long& size) {
  // Comes back a second time, with 1, when Leave jumps here. The jump runs no destructors, so
  // nothing that owns memory may be created below this line.
  if (setjmp(reinterpret_cast<JpgErrors*>(jpg.err)->exit)) return false;
  jpeg_create_compress(&jpg);
  jpeg_mem_dest(&jpg, &bytes, &size);
  jpg.image_width = static_cast<JDIMENSION>(width);
  jpg.image_height = static_cast<JDIMENSION>(height);
  jpg.input_components = 3;
  jpg.in_color_space = JCS_RGB;
  jpeg_set_defaults(&jpg);
  jpeg_set_quality(&jpg, Clamp(quality, 1, 100), true);
  jpeg_start_compress(&jpg, true);
  // JPG wants the highest row first, and that is the last one in `pixels`. `end` is one past the
  // row at hand and goes down by a width each time.
  for (size_t end = pixels.size(); end > 0; end -= jpg.image_width) {
    const Color32* from = &pixels[end - jpg.image_width];
    for (size_t x = 0; x < jpg.image_width; ++x) {
      // There is black behind what is clear, or else rims would be ragged.
      row[x * 3] = static_cast<JSAMPLE>(from[x].r * from[x].a / 255);
      // A 200 at alpha 128 becomes 200 * 128 / 255 = 100.
      row[x * 3 + 1] = static_cast<JSAMPLE>(from[x].g * from[x].a / 255);
      row[x * 3 + 2] = static_cast<JSAMPLE>(from[x].b * from[x].a / 255);
    }
    JSAMPROW start = row.data();
    jpeg_write_scanlines(&jpg, &start, 1);
  }
  jpeg_finish_compress(&jpg);
  return true;
}

std::string EncodeJpg(int width, int height, const std::vector<Color32>& pixels, int quality) {
  jpeg_compress_struct jpg{};
  JpgErrors errors;
  jpg.err = errors.Begin();
  std::vector<JSAMPLE> row(static_cast<size_t>(width) * 3);
  unsigned char* bytes = nullptr;
  unsigned long size = 0;
  std::string file;
  if (WriteJpg(jpg, width, height, pixels, quality, row, bytes, size)) {
    file.assign(reinterpret_cast<char*>(bytes), size);
  }
  jpeg_destroy_compress(&jpg);
  std::free(bytes);
  return file;
}

// What it has made by the time of an error is the caller's, since it may be left at any point.
static bool ReadJpg(jpeg_decompress_struct& jpg, std::string_view file, unsigned largestSide, DecodedImage& result,
                    std::vector<JSAMPLE>& row) {
  // As in WriteJpg, an error leads back to this line, and no local below it may need a destructor.
  if (setjmp(reinterpret_cast<JpgErrors*>(jpg.err)->exit)) return false;
  jpeg_create_decompress(&jpg);
  jpeg_mem_src(&jpg, reinterpret_cast<const unsigned char*>(file.data()), file.size());
  jpeg_read_header(&jpg, true);
  // Checked before the decoder starts and before `result` grows. The caller takes the decoder
  // down.
  if (jpg.image_width > largestSide || jpg.image_height > largestSide) return false;
  jpg.out_color_space = JCS_RGB;
  jpeg_start_decompress(&jpg);
  result.width = static_cast<int>(jpg.output_width);
  result.height = static_cast<int>(jpg.output_height);
  result.pixels.resize(static_cast<size_t>(result.width) * result.height);
  row.resize(static_cast<size_t>(result.width) * 3);
  // The highest row is read first and belongs at the end of `pixels`, so y counts down to 0.
  for (int y = result.height; y-- > 0;) {
    JSAMPROW start = row.data();
    jpeg_read_scanlines(&jpg, &start, 1);
    for (int x = 0; x < result.width; ++x)
      result.pixels[static_cast<size_t>(y) * result.width + x] = {row[x * 3], row[x * 3 + 1], row[x * 3 + 2]};
  }
  jpeg_finish_decompress(&jpg);
  return jpg.err->num_warnings == 0;  // such as an end that came too early
}

static DecodedImage DecodeJpg(std::string_view file, unsigned largestSide) {
  jpeg_decompress_struct jpg{};
  JpgErrors errors;
  jpg.err = errors.Begin();
  DecodedImage result;
  std::vector<JSAMPLE> row;
  // An error halfway leaves a size and some rows behind, which must not pass for an image.
  if (!ReadJpg(jpg, file, largestSide, result, row)) result = {};
  jpeg_destroy_decompress(&jpg);
  return result;
}

// A JPG begins with the bytes FF D8. Anything else goes to the PNG reader, which refuses what has
// no PNG signature.
DecodedImage DecodeImage(std::string_view file, unsigned largestSide) {
  return file.starts_with("\xff\xd8") ? DecodeJpg(file, largestSide) : DecodePng(file, largestSide);
}

}
