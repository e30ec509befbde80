#pragma once
#include "core/interactive.h"
#include "core/pool/references.h"
#include "core/touch/clickable.h"

namespace Tillory::Custom {

// The truck's menu: each child is a page of buttons, and each button serves its food on the first free place.
class TYCStoresFoodTruckSpawners : public TYBehaviour {
 public:
  std::vector<Ref<TYClickableObject>> clickables;  // each with a spawner below it
  Ref<TYClickableObject> leftArrow, rightArrow;
  std::vector<Ref<Transform>> spawnTargets;
  int32_t lastSpawnIndex = 0;  // the last place that was looked at
  int32_t index = 0;           // the page

 private:
  void OnStarted();
  void Serve(TYClickableObject& button, Vector2);
  Ref<Transform> GetSpawnTarget();
  void PageBack() { ShowPage(index - 1); }
  void PageOn() { ShowPage(index + 1); }
  void ShowPage(int page);
};

// Beside the frames of a hatch: what is behind it is parked far away while it is shut.
class TYCStoresHatchColliders : public TYInteractive {
 public:
  RSceneObject colliders;  // at (0, 0) unless it is quite shut
  RSceneObject spawners;   // at (6.5, 6) while it is wide open
  Ref<AudioClip> loop;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  void HandleAfterLoad();
  void DoAfterLoad();
  bool ShowsOpen() const;
  void Opened() { SetOpen(true); }
  void Closed() { SetOpen(false); }
  void SetOpen(bool open);
  void PlaceColliders(bool inView);
  void PlaceSpawners(bool inView);

  OwnSound sizzle{*this, loop, {.loop = true}};
  bool isOpen = false;
};

}
