#pragma once
#include "core/interactive.h"
#include "engine/drawing/sprite_renderer.h"

namespace Tillory::Extensions {

// A toy that breaks when it falls on the floor from high up, and so does the pile on it. Its shards lie still, where no
// finger finds them, until they fade or are swept up. Then it is back where it began, whole.
class TYEBreaker : public TYInteractive {
 public:
  enum class BreakStatus : uint8_t { None, WillBreak, Broken };

  Ref<Transform> breakObj;           // the shards: below its pictures, and switched on in content
  Ref<SpriteRenderer> liquidSprite;  // the puddle among them
  Ref<AudioClip> breakSound;
  bool spawnEmpty = true;  // its soup is gone
  // What lies in it leaves play, or falls out. With neither it doesn't break while it holds something.
  bool destroySocketContent = false, discardSocketContent = false;
  float breakPoint = 5;          // the least height above the floor's object
  float destroyTime = 2;         // seconds until the shards fade
  Color breakColor{0, 0, 0, 0};  // of the shards; this one means white
  [[property(Status, Status, SetStatus)]] BreakStatus Status() const { return status; }
  void SetStatus(BreakStatus value) { status = value; }

  Delegate OnBreak;

  void Break();
  // For brooms and the like: the front-most breakable at a point of the world leaves play, if it is broken.
  static void SweepUpAt(Vector2 point);

 protected:
  void OnPointerUp(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  void OnEnabled();
  void OnContactBegan(const Contact& contact);
  void BreakStackable();
  bool EmptySockets();  // false when what it holds keeps it whole
  void Spill();
  void TintShards();
  void DestroyItem();
  Routine YDestroyItem();
  void Unbreak();
  void SetStacking(bool canStack);
  bool IsBroken() const { return status == BreakStatus::Broken; }

  static inline std::vector<Ref<TYEBreaker>> lyingBroken;  // no query of the physics sees them
  BreakStatus status = BreakStatus::None;
};

}
