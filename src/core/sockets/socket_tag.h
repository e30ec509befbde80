#pragma once
#include "core/toys/tags.h"
#include "engine/sound/audio_clip.h"

namespace Tillory::Core {

enum class FlipDirection : uint8_t { None, FlipX, FlipY, Both };

// A toy carries one for each kind of socket that it may enter, and sits there as this says.
struct TYSocketTag {
  TYTagsDefinitions::SensitiveType socketTag;
  Vector2 offset;    // its place in the socket
  float rotate = 0;  // degrees
  FlipDirection flipping = FlipDirection::None;
  bool onlyDetectHover = false;  // it is noticed over such sockets, and never taken
  Ref<AudioClip> enterClip;

  std::string ToString() const;  // "Default-CharHat"
};

// A toy carries one for each kind of hover region that notices it.
struct TYHoverTag {
  TYTagsDefinitions::SensitiveType hoverTag;
};

}
