#include "extensions/characters/emotions.h"

namespace Tillory::Extensions {

void TYEEmotions::UpdateFace(int index) {
  if (!interior || !exterior || !eyebrowsRenderer || !cry || std::ssize(datas) <= Rest) {
    return LogWarning(object.Path(), " lacks a part of the face");
  }
  if (index == -1) index = lastEmotion;
  lastEmotion = index >= 0 && index < std::ssize(datas) ? index : Rest;
  interior->sprite = datas[lastEmotion].interior;
  exterior->sprite = datas[lastEmotion].exterior;

  auto is = [&](std::string_view mood) {
    return interior->sprite && interior->sprite->name.find(mood) != std::string::npos;
  };
  eyebrowsRenderer->sprite = is("sad") ? sadEyebrow : is("angry") ? angryEyebrow : normalEyebrow;
  cry->SetEnabled(is("sad"));
}

}
