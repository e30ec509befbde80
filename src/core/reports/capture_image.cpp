/*
 * Photographs the target and writes it as a PNG into the data folder, which OnStarted has to look
 * up before Capture is called. With NDEBUG defined, Capture does nothing.
 */
#include "core/reports/capture_image.h"

#include "core/rooms/photograf.h"
#include "engine/drawing/texture.h"
#include "engine/files.h"
#include "engine/services/device.h"

namespace Tillory {

void CaptureImage::OnStarted() {
  savePath = Device::DataFolder();
  LogInfo("****************PATH: ", savePath);
}

void CaptureImage::Capture() {
#ifndef NDEBUG  // never in a child's hands
  Texture::Release(capture);
  capture = TYEPhotograf::TakePhotograf(width, height, *target, true, 4, 0, 0);
  std::string file = target->name;
  // "Red cup/2" becomes "Red_cup_2".
  for (char& c : file) {
    if (!std::isalnum(static_cast<unsigned char>(c)) && c != '-') c = '_';  // it must not lead elsewhere
  }
  file = savePath + "/" + file;
  LogInfo(file);
  if (!Files::Replace(file + ".png", capture->EncodePng())) LogError("Can't write ", file, ".png");
#endif
}

}
