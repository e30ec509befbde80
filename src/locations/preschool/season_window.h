#pragma once
#include "core/interactive.h"
#include "core/pool/references.h"
#include "engine/sound/audio_clip.h"

namespace Tillory::Extensions {
class TYEClickObjectAnimation;
}

namespace Tillory::Custom {

// A window with another season at each position of its dial. A shutter comes down before whatever changes.
class TYCPreschoolSeasonSelector : public TYBehaviour {
 public:
  [[needed]] Ref<Transform> arrow;
  // Each has several views, its children with a picture of their own, and maybe a list of visitors.
  [[needed]] std::vector<Ref<Transform>> seasons;
  std::vector<Ref<AudioClip>> seasonSounds;
  int32_t selectedSeason = 0;
  RComponent doorAnimScript;  // the shutter; its first picture is the closed one
  int32_t selectedSet = 0;    // the view that is shown
  bool inProgress = false;

  // Chosen again, the season that is shown opens or closes the shutter.
  void SelectSeason(int index, float angle);
  void StepSet(int step);  // to another view of this season

 private:
  void OnStarted();
  Routine ChangeSeason(int season, float angle);
  Routine ChangeSet(int step);
  Routine FinishLastChange();
  Routine MoveShutter(bool open);
  void Show(int season, int set);
  std::vector<Ref<SceneObject>> Sets(int season) const;
  Ref<Extensions::TYEClickObjectAnimation> Shutter() const;
};

// A season on the dial, in the order of the selector's seasons; it lies right below the selector.
class TYCPreschoolSeasonButton : public TYInteractive {
 public:
  float angleFromArrow = 0;  // where the arrow points at it

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;
};

// Shows the next view of the season, or the one before.
class TYCPreschoolControlBoard : public TYInteractive {
 public:
  enum class ArrowType { Next, Previous };

  [[needed]] Ref<TYCPreschoolSeasonSelector> seasonSelectorScript;
  ArrowType type = ArrowType::Next;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;
};

}
