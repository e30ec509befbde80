#pragma once
#include <unordered_map>

#include "core/sockets/sensitive.h"
#include "core/sockets/socket_tag.h"

namespace Tillory::Core {

class TYAudioController;
class TYPhysics;

// How a socket takes a toy: Receive(toy, {.playSound = false}).
struct ReceiveSettings {
  const TYSocketTag* tagData = nullptr;  // or else the toy's own for this kind of socket
  bool playSound = true;
  Ref<TYSensitiveTargetBase> sensitiveTarget;  // or else the spot that accepts it
  bool disableAnimation = false;
};

// Takes toys that are dropped on it and holds them: a chair, a hook, a hand, the tray of a machine. It takes those that
// carry its tag, which also says how they sit.
class TYSocket : public ISensitive {
 public:
  TYTagsDefinitions::SensitiveType socketTag;
  int32_t maxAcceptedItems = 1;  // below 0 there is no limit
  bool DiscardLastItem = false;  // a new toy pushes out the one that came last
  bool MoveAnimation = false;    // toys glide to their place
  bool GoToAnchorX = false;      // they go to the middle, and do not stay where they were dropped
  bool GoToAnchorY = false;
  bool CalcFromBase = false;  // their foot goes there, and not their pivot
  float AnimSpeed = 1;        // glides a second
  bool RemoveIfDraggableIsBigger = false;
  bool MakeShureIsInsideCollider = false;   // pushes them sideways until nothing sticks out
  bool RecieveIfMiddleInside = false;       // with RemoveIfDraggableIsBigger: their middle must be between its sides
  bool ignoreWhenFull = false;              // not noticed from the first toy on, until one is removed
  bool UpAnimation = false;                 // they are lifted before they glide
  [[not_saved]] bool animateScale = false;  // they shrink to nothing on the way
  float UpDistance = 2;
  int32_t objectsSplits = 1;  // seats side by side
  Ref<AudioClip> recieveClip;
  float recieveVolume = 1;

  // ---- What happens, in the order in which it does

  // With the toy and the finger's place in the world.
  DelegatePositionedDraggable OnDraggableEnterOverMe, OnDraggableHoldOverMe, OnDraggableDragOverMe,
      OnDraggableExitOverMe, OnDraggableDropOverMe;
  DelegateDraggable OnBeforeReceivedObject;  // it can still be refused: RemoveOnBeforeRecieveObject(toy)
  DelegateDraggable OnReceivedObject;        // it sits in its place
  DelegateDraggable OnBeforeDiscardObject;
  DelegateDraggable OnRemovedObject;
  DelegateDraggable OnDiscardObject;

  // Whoever answers yes has given the toy another place, in the socket's own space.
  Question<Vector2&> OvverideDraggableLocalPosition;

  // ---- Taking and letting go

  // False when it has no room, the toy doesn't fit, is there already or is refused. One that glides has yet to arrive.
  bool Receive(Ref<TYDraggableObject> draggable, const ReceiveSettings& settings = {});
  // Into the open, where it stays. False when it wasn't here.
  bool Remove(Ref<TYDraggableObject> draggable);
  // The same without OnRemovedObject; it keeps the size that it had here.
  bool ForceRemove(Ref<TYDraggableObject> draggable);
  // Removes it and lets it fall, even when it wasn't here.
  void Discard(Ref<TYDraggableObject> draggable);
  void RemoveAll();
  void DiscardAll();
  void RemoveOnBeforeRecieveObject(const TYDraggableObject& draggable);

  bool CanRecieve(TYDraggableObject& draggable);  // it has room, and the toy fits; asks neither tags nor vetoes
  bool IsFitting(TYPhysics& draggable);
  bool IsFitting(const Bounds& draggable);
  bool IsFitting(const Bounds& draggable, const Bounds& socket);
  bool HasTag(const TYTagsDefinitions::SensitiveType& tag) const { return tag == socketTag; }
  bool AcceptMultipleObjects() const { return maxAcceptedItems < 0; }

  // What lies below it from the beginning, or after a load, it receives anew: at once, without a sound and whether it
  // fits or not. It does so by itself when all components of its first frame have started, inner sockets first (a prop
  // waits for that with co_await EndOfStart()), or else before the first Receive or Remove. One that is switched off
  // can be told to; those who have yet to subscribe don't hear of it then. Only the first call counts.
  void TakeContentsBack();

  // ---- What it holds, in the order in which it came

  // The toys that lie in it, hidden ones too. Right at every moment: also before it has started, and while it is off.
  std::vector<Ref<TYDraggableObject>> Toys() const;
  Ref<TYDraggableObject> FirstToy() const;  // or none

  // Its list: empty until it has taken its contents back; a toy is on it from OnBeforeReceivedObject on.
  std::vector<Ref<TYDraggableObject>>& DraggablesList() { return socketDraggablesList; }
  int Count() const { return static_cast<int>(socketDraggablesList.size()); }
  Ref<TYDraggableObject> FirstChild() const { return GetDraggableAtIndex(0); }
  Ref<TYDraggableObject> GetDraggableAtIndex(int index) const;
  void RemoveNulls();  // what no longer exists
  void UpdateSorting();
  using IRequireOrderAndLayerUpdate::UpdateSorting;
  void SortCharacters();  // those on a bench slide apart, each to a seat
  static int GetClosest(const std::vector<float>& positions, float position);  // its place in the list, or -1

  Ref<Tillory::Collider> Collider() const;
  Ref<TYDraggableObject> DraggableParent() const;  // whose hand it is, say
  bool IsPlayingSoundThisReceive() const { return isPlayingSoundThisReceive; }
  void PlayReceiveSound(Ref<TYDraggableObject> draggable, const TYSocketTag& tagData);
  Ref<TYAudioController> AudioController() const { return audioController; }  // of the last such sound

  void DragOverRegion(Sender sender, TYDraggableObject& draggable, Vector2 position) override;
  void HoldOverRegion(Sender sender, TYDraggableObject& draggable, Vector2 position) override;
  void DropOverRegion(Sender sender, TYDraggableObject& draggable, Vector2 position) override;
  void EnterRegion(Sender sender, TYDraggableObject& draggable, Vector2 position) override;
  void LeaveRegion(Sender sender, TYDraggableObject& draggable, Vector2 position) override;
  bool IsFor(const TYDraggableObject& draggable) const override;

 protected:
  void OnCreated() override;

 private:
  void OnStarted();
  std::vector<Ref<TYDraggableObject>> ToysBelow() const;  // on its spots, and its own children
  void TakeBack(TYDraggableObject& toy);
  bool Take(TYDraggableObject& toy, const ReceiveSettings& settings, bool isTakenBack);
  bool Holds(const TYDraggableObject& draggable) const;
  bool IsFull() const { return maxAcceptedItems >= 0 && Count() >= maxAcceptedItems; }
  bool LetGo(const Ref<TYDraggableObject>& draggable);
  void SwitchCollider(bool enabled);

  // A toy glides into its place. Being removed or received anew ends that: it can be touched again and never arrives.
  Routine YSocketEnterAnimation(Ref<TYDraggableObject> draggable, Vector2 place, TYSocketTag tagData, bool playSound,
                                int glide);
  bool GoesOn(const Ref<TYDraggableObject>& draggable, int glide) const;
  static int BeginGlide(TYDraggableObject& draggable);
  static void EndGlide(TYDraggableObject& draggable);
  Routine YSortItems();

  static inline std::unordered_map<int32_t, int> socketEnterAnimations;  // the present glide of each toy
  std::vector<Ref<TYDraggableObject>> socketDraggablesList;
  mutable Ref<Tillory::Collider> eventCollider;
  Ref<TYAudioController> audioController;
  RoutineHandle sortCorutine;
  bool isPlayingSoundThisReceive = false;
  enum class Contents : uint8_t { Unknown, BeingTakenBack, Listed };
  Contents contents = Contents::Unknown;
  bool started = false;
};

}
