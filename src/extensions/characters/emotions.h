#pragma once
#include "core/interactive.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/physics/collider.h"
#include "engine/sound/audio_clip.h"

namespace Tillory::Extensions {

class TYECharacterController;

// Somebody's face, and the wheel of their own heads from which a child chooses another one. A double tap opens it. Only
// the wheel lies below this object; the parts of the face hang below the head.
class TYEEmotions : public TYInteractive {
 public:
  // The order of `datas`, and of the wheel.
  enum Emotion { Angry, Laugh, Rest, Sad, Smile, Surprise };

  struct EmotionsObjects {
    Ref<SceneObject> objectUI;
    std::vector<Ref<Transform>> postitions;  // one for each emotion; taps are measured to its first child
  };
  // Eyes, brows and tears follow the name of the inner picture: "laugh", "sad", "angry".
  struct EmotionData {
    Ref<Sprite> exterior, interior;  // the lips, and what lies between them
    Ref<AudioClip> clip;
  };

  EmotionsObjects emotionsObjects;
  Ref<BoxCollider> spriteCollider;  // covers the open wheel
  Ref<AudioClip> selectClip, showUIClip;
  Ref<SpriteRenderer> eyebrowsRenderer, cry, noseRenderer, exterior, interior;
  std::string eyebrowsSpriteSetID, mouthSpriteSetID;
  Ref<Sprite> angryEyebrow, normalEyebrow, sadEyebrow;
  float offsetMouths = 0, offsetEyes = 0, offsetTears = 0, offsetEyebrows = 0, offsetNose = 0;  // upwards
  std::vector<EmotionData> datas;
  Ref<Sprite> maskSprite;  // cuts the heads on the wheel

  // -1 shows the present one anew.
  void UpdateFace(int index);
  static float GetEyesDefaultPosition() { return 0.4f; }
  static Vector3 PersonalityShifter(const Vector3& position, float usual, float offset) {
    return {0, usual + offset, position.z};
  }

 private:
  int lastEmotion = -1;
};

}
