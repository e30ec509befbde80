#pragma once
#include "core/interactive.h"
#include "core/rooms/full_view.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/objects/routine.h"
#include "engine/time/tween.h"

namespace Tillory {
class ParticleSystem;
}
namespace Tillory::Core {
class TYClickableObject;
}
namespace Tillory::Extensions {
class TYEInstantiateParticleSystem;
}

namespace Tillory::Custom::Street {

class TYCStreetDentistMiniGameTool;
class TYCStreetDentistMiniGameTray;

// Look after the teeth of a giant mouth: brush the yellow ones, scrape off what sits on them, fill holes, and pull
// those that can't be helped. It stands beside the things of its room, and lies high above them. All its places are in
// the world.
class TYCStreetDentistMiniGameManager : public TYBehaviour {
 public:
  static constexpr int yellowToothPoint = 3, deadToothPoint = 6, greenToothPoint = 1, holePoint = 4;

  Vector3 camPos;
  [[needed]] Ref<Transform> teethParent;
  [[needed]] Ref<SceneObject> miniGameBody;  // on while it is played
  [[needed]] Ref<TYClickableObject> gameStarterClickable;
  [[needed]] Ref<Canvas> gameUI;
  // A tooth that climbs as the others get well. Its first child is shown when it has arrived.
  [[needed]] Ref<SceneObject> toothMeter;
  std::vector<Ref<Sprite>> toothMeterStates;
  std::vector<Vector3> toothMeterStatePositions;
  int32_t toothMeterState = 0;
  int32_t badTeeth = 0, fixedTeeth = 0;  // points: all that can be earned, and those that are
  // The tools, and what of them works.
  [[needed]] Ref<Collider> cavityRemoverTrigger;
  [[needed]] Ref<TYCStreetDentistMiniGameTool> cavityRemover;
  [[needed]] Ref<Collider> holeRemoverTrigger;
  [[needed]] Ref<TYCStreetDentistMiniGameTool> holeRemover;
  [[needed]] Ref<Collider> toothbrushTrigger;
  [[needed]] Ref<TYCStreetDentistMiniGameTool> toothBrush;
  [[needed]] Ref<Collider> pliersTrigger;
  [[needed]] Ref<TYCStreetDentistMiniGameTool> pliers;
  [[needed]] Ref<TYCStreetDentistMiniGameTray> tray;
  Ref<AudioClip> miniGameMusic, victorySound, drillSound, pullOutToothSound, dropToothSound;
  Ref<SceneObject> giftBox, charactersButton, dayRewards;  // only stored: the view hides every interface
  // Where something was mended.
  [[not_saved]] Ref<SceneObject> shine;
  [[not_saved]] Ref<AudioClip> shineSound;

  void StartGame();
  void RestartGame();  // other teeth
  void EndGame() { view.End(); }
  bool IsPlaying() const { return view.IsOn(); }

  // ---- For its pieces

  void FixedATooth(int points);
  void Praise(Vector2 place);
  void PlayDrillSound() { drill.KeepPlaying(); }
  void StopDrillSound() { drill.Stop(); }
  // Tools that rub are heard only where there is something to rub, and the brush foams there.
  void PlayScrubSound();
  void StopScrubSound();
  void PlayBrushSound();
  void StopBrushSound();

 private:
  Routine OnStarted();
  void ShowMeter(int state);
  Routine Celebrate();
  void Leave();

  int brushedToothCount = 0;  // by the toothbrush, right now
  RoutineHandle celebration;
  OwnSound drill{*this, drillSound, {.loop = true, .is3D = false}};
  FullView view{*this, &TYCStreetDentistMiniGameManager::Leave};
};

// A tool of the game: it goes where the finger goes, and back to its place.
class TYCStreetDentistMiniGameTool : public TYInteractive {
 public:
  Vector3 origin;
  float oRotation = 0, pickedUpRotation = 0;
  Ref<Extensions::TYEInstantiateParticleSystem> particleInst;
  bool hasTooth = false;
  bool flipOnUpperRow = false;  // upside down for the teeth above
  Ref<Tillory::ParticleSystem> particle;

  void ResetTool();
  void ReInstParticle();
  void PlayParticle();
  void StopParticle();
  void SetRubbingVolume(float volume);
  // Of pliers, whose first child is the jaw that moves.
  Transform& Jaw() { return transform.Child(0); }
  SceneObject& HeldTooth() { return transform.Child(2).object; }

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;
  void OnPointerHold(Sender sender, Vector2 position) override;
  void OnPointerUp(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  void SetDrawingLayer(std::string_view name);

  static constexpr float heldScale = 1.2f;

  int fingers = 0;
};

// What sits on a tooth, and fades while the right tool works on it.
class TYCStreetDentistMiniGameSpot : public TYBehaviour {
 public:
  void Initialize(TYCStreetDentistMiniGameManager& manager);

 protected:
  TYCStreetDentistMiniGameSpot() = default;
  bool Fade(float share, int points);  // true when it is gone

  Ref<TYCStreetDentistMiniGameManager> miniGame;
  Ref<SpriteRenderer> spr;
};

// Something green, to be scraped off.
class TYCStreetDentistMiniGameCavity : public TYCStreetDentistMiniGameSpot {
 private:
  void OnTriggerBegan(Collider& tip);
  void OnTriggerEnded(Collider& tip);
  Routine CleanOffCavity(Ref<Transform> tool);
};

// A hole, to be filled.
class TYCStreetDentistMiniGameHole : public TYCStreetDentistMiniGameSpot {
 private:
  void OnTriggerBegan(Collider& tip);
  void OnTriggerEnded(Collider& tip);
  Routine FillCleanHole();
};

// A tooth, which hops when it is touched. Its first child holds what sits on it, its second one is its hole.
class TYCStreetDentistMiniGameTooth : public TYBehaviour {
 public:
  enum Type { White, Yellow, Dead };

  int32_t type = White;
  std::vector<Ref<Sprite>> typeSprites;
  Ref<SpriteRenderer> spr;

  void Spawn(TYCStreetDentistMiniGameManager& manager);  // as luck will have it
  void ChangeType(int newType);
  void Hop();

 private:
  void OnStarted();
  void OnTriggerBegan(Collider& tip);
  void OnTriggerEnded(Collider& tip);
  Routine CleanTooth(Ref<Transform> tool);
  Routine PullOutTooth(Ref<Transform> tool);
  Routine GrowAgain();

  Ref<TYCStreetDentistMiniGameManager> miniGame;
  float t = 0;                      // seconds that it was brushed
  RoutineHandle cleaning, pulling;  // what ends when the tool leaves
};

// Comes in for a pulled tooth, and takes it away. Its first child is a tooth that lies in it.
class TYCStreetDentistMiniGameTray : public TYBehaviour {
 public:
  float hiddenXPos = 0, hiddenYPos = 0, shownXPos = 0, shownYPos = 0;

  void Init(TYCStreetDentistMiniGameManager& manager);
  void InstaHide() { SetWorldPositionX(hiddenXPos); }
  void Show() { StartRoutine(ShowTray()); }

 private:
  void OnTriggerBegan(Collider& tip);
  Routine ShowTray();
  Routine HideTray(Ref<Transform> plierSensor);
  void Slide(Vector2 place, Ease ease);

  Ref<TYCStreetDentistMiniGameManager> miniGame;
  bool willHideTray = false;
  RoutineHandle hiding;
};

}
