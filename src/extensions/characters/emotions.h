#pragma once
#include "core/interactive.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/physics/collider.h"
#include "engine/sound/audio_clip.h"
#include "extensions/characters/character_kinds.h"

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
  // Opens the wheel, or chooses on the open one what lies at that place in the world.
  void HandleBegin(bool forceShow = false, Vector2 position = {});
  void HandleBeginForced() { HandleBegin(); }
  bool IsActive() const { return isActive; }  // the wheel is open
  void PutWheelAway();                        // at once
  void SetIsActive(bool value);

  // Puts brows, nose and tears at their heights.
  void Personality();
  static float GetEyesDefaultPosition() { return 0.4f; }
  static Vector3 PersonalityShifter(const Vector3& position, float usual, float offset) {
    return {0, usual + offset, position.z};
  }
  // The head as it looks now, with what it wears. The caller releases it.
  Ref<Texture> GetEmotionTexture(int index);

 protected:
  void OnCreated() override;
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  // A photograph on the open wheel.
  struct FaceCopy {
    Ref<SceneObject> frame;
    Ref<Sprite> picture;
  };

  void OnStarted();
  void OnLateFrame();
  void OnDisabled() { PutWheelAway(); }
  void OnDestroyed() { RemoveFaceCopies(); }
  void HandleGesture() { HandleBegin(); }
  void HandleStateChanged(CharState state);

  void Initialize();
  void Choose(Vector2 position);
  Routine ActivateEmotionsUI();
  void MakeFaceCopies();
  Routine DesactivateEmotionsUI(bool atOnce);
  void Close();
  void CloseUnlessWanted();
  bool IsHeldOpen() const;
  void RemoveFaceCopies();

  static inline Ref<TYEEmotions> lastOpened;  // the only one that can be open
  Ref<TYECharacterController> character;
  bool isActive = false, animating = false, Initialized = false;
  int lastEmotion = -1;
  double cooldown = 0;  // until then it doesn't answer
  Vector2 openedAt;     // where they stood then
  std::vector<FaceCopy> faceCopy;
};

}
