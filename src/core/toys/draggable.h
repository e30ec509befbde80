#pragma once
#include "core/shapes/rectangle.h"
#include "core/sockets/socket_tag.h"
#include "core/sound/sound_types.h"
#include "core/start/general_game_manager.h"
#include "core/touch/input.h"
#include "core/touch/sorting.h"

namespace Tillory {
class StateMachine;
}

namespace Tillory::Core {

class ISensitive;
class TYPhysics;
class TYPlacementCollider;
class TYRoomNavigator;
class TYSensitiveTargetBase;
class TYSprites;

// Something that a child can pick up, carry, throw and drop: characters, pets, food, clothes and nearly every toy.
//
// Held, it follows the finger and tells the sockets and regions below it. Let go, it goes into the socket under it, or
// flies, or comes to rest on what stands there, or falls until it meets something. Props hear of all that by its
// events, most of them through TYInteractive.
class TYDraggableObject : public IRequireOrderAndLayerUpdate, public IInput {
 public:
  using RoomInformations = TYGeneralGameManager::RoomInformations;
  struct Pointer {
    Ref<AudioClip> sound;
    float volume = 1;
  };

  // ---- Settings

  Vector2 draggableOffset;      // from the finger while it is held, on a screen of two inches' height
  float draggableScale = 0;     // percent that it grows in the hand
  float draggableRotation = 0;  // degrees, in the hand
  float defaultRotation = 0;    // at rest
  bool recalcCollider = false;  // where it is touched follows its pictures when they have changed
  GeneralDropSoundClipsType dropSound = GeneralDropSoundClipsType::Default;
  float dropPitch = 1;
  Pointer pointerDown;
  Pointer pointerHold;  // only stored
  Pointer pointerUp;
  std::vector<TYSocketTag> socketTags;
  std::vector<TYHoverTag> hoverTags;
  float startXPos = 0, startYPos = 0;  // where it stands when both are 0
  int32_t startSocket = 0;             // the ID of the socket that it starts in; -1 none, 0 not known yet
  bool canBeDestroyed = true;          // a trash can takes it
  // The floor or shelf that it stands on; the socket that holds it, or that it is held over.
  [[property(CurrentPlacementParent, CurrentPlacementParent, SetCurrentPlacementParent)]] Ref<TYPlacementCollider>
  CurrentPlacementParent() const {
    return currentPlacementParent;
  }
  [[property(CurrentSocketParent, CurrentSocketParent, SetCurrentSocketParent)]] Ref<TYSocket> CurrentSocketParent()
      const {
    return currentSocketParent;
  }
  [[not_saved]] float tapDelay = 0.25f;     // a press that ends sooner is a tap, if somebody listens for taps
  [[not_saved]] bool lockPosition = false;  // held, it stays where it is
  [[not_saved]] float dropSoundVolume = 0;  // of the next landing
  [[not_saved]] int16_t bonusOrderWhenHeld = 0;

  // Whoever says yes keeps it from noticing a socket, and from being carried into a room.
  Question<TYSocket&> socketIgnoreInterogations;
  Question<const RoomInformations&> roomIgnoreInterogations;

  // ---- What happens to it

  DelegatePosition OnPointerDown, OnPointerHold, OnPointerUp;  // while it is dragged
  DelegatePosition OnPointerDrag;                              // also before a press has become a drag
  DelegatePosition OnTapped;
  Delegate OnEndRotation, OnEndResetRotation;  // it has grown in the hand, and shrunk again
  DelegateSocket OnOverSocketEnter, OnOverSocketDrag, OnOverSocketHold, OnOverSocketExit, OnOverSocketUp;
  DelegateSocket OnBeforeSocketReceieve, OnOverSocketRecieve, OnRemovedFromSocket;
  DelegateHovering OnOverHoverEnter, OnOverHoverExit, OnOverHoverHold, OnOverHoverDrag, OnOverHoverUp;
  DelegateCollision OnGroundDroped;  // it fell on something
  DelegateCollider OnGroundPlaced;   // it was put down on something
  Delegate OnAir;                    // every step of its fall

  // ---- How it is

  Ref<TYPhysics> Physics() const;
  Ref<TYSprites> Sprites() const;
  bool IsVisibleByCamera() const;
  bool IsMoving() const { return isMoving; }  // in a hand
  bool IsFalling() const { return static_cast<bool>(fallingCorutine); }
  const RoutineHandle& FallingCorutine() const { return fallingCorutine; }
  void StopFalling();
  void SetCurrentPlacementParent(const Ref<TYPlacementCollider>& value) { currentPlacementParent = value; }
  void SetCurrentSocketParent(const Ref<TYSocket>& value) { currentSocketParent = value; }
  // The socket that it lies in, or none. Right at every moment, also before anything has started.
  Ref<TYSocket> HoldingSocket() const;
  // Grows whenever a finger, a socket or the pool takes it, or a socket lets it go. While it stays the same, the toy is
  // where a prop has left it.
  int Handovers() const { return handovers; }
  void CountHandover() { ++handovers; }
  bool HaveASocketParent() const;  // the socket has it on its list
  bool DoNotHaveASocketParent() const { return !currentSocketParent; }
  const TYSocketTag* CurrentSocketTag() const { return currentSocketTag ? &*currentSocketTag : nullptr; }
  float TapDelay() const { return tapDelay; }
  void SetTapDelay(float seconds) { tapDelay = seconds; }
  Vector2 PointerOffset() const { return pointerOffset; }
  void SetPointerOffset(Vector2 value) { pointerOffset = value; }
  Ref<IInput> CurrentInput() const { return currentInput; }  // what can be touched in front, under the finger
  float TimeHoverSocket() const;                             // seconds over the region that it is held over
  void SetTimeHoverSocket(float seconds);
  void ResetHoverTime() { SetTimeHoverSocket(0); }
  // While it falls past others: what they stand on counts only below this height.
  bool IgnoreDropOverDragables() const { return ignoreDropOverDragables; }
  float ExpectedHeight() const { return expectedHeight; }

  // Its own entry for a tag, or nullptr. What may be thrown away has one for trash cans.
  const TYSocketTag* ContainsSocketTag(const TYTagsDefinitions::SensitiveType& type) const;
  const TYHoverTag* ContainsHoverTag(const TYTagsDefinitions::SensitiveType& type) const;
  const TYSocketTag* ContainsTagType(std::string_view name) const;  // only what it was given

  // ---- What others do with it

  void PointerDown(Vector2 position) final;
  void PointerUp(Vector2 position) final;
  bool PointerHold(Vector2 position, int pointerIndex) final;
  void PointerDrag(Vector2 position, Vector2 delta) final;
  void IgnoreThisTap() { tapStart = longPast; }        // the press won't end as a tap
  void IgnoreSamePositionCheck() { hasMoved = true; }  // the release won't give it back
  void IgnoreThisThrow() { mouseDelta = {}; }          // the release won't throw it

  // By a socket that takes it, before and after it is put there, and lets it go.
  void PreReceivedBySocket(TYSocket& socket, const TYSocketTag* tagData);
  void ReceivedBySocket(TYSocket& socket, const TYSocketTag* tagData, bool playSound);
  void TriggerRemovedFromSocket(TYSocket& socket);

  void BeginDrop();  // falls from where it is
  // Falls through the shelves between two heights, unless they are in front of the other thing.
  bool IgnoreHeightInterval(float start, float end, TYDraggableObject& over);
  void IgnoreTo(float endY, const Ref<TYDraggableObject>& over);
  void RestoreIgnoredCollidersFromInterval();
  void ResetToInitialPosition(bool toSocket);
  void RefitDragCollider();  // if it is to follow the pictures
  void ResetTransScaleAndRotationToDefault();
  void BeforeSave();  // fresh from a hand it has its own size and pose at once

  // Raise an event as if a finger had done it. Nothing happens to what is gone.
  using Toy = const Ref<TYDraggableObject>&;
  static void SimulateOnPointerDown(Toy toy, Sender sender, Vector2 position);
  static void SimulateOnPointerUp(Toy toy, Sender sender, Vector2 position);
  static void SimulateOnPointerHold(Toy toy, Sender sender, Vector2 position);
  static void SimulateOnPointerDrag(Toy toy, Sender sender, Vector2 position);
  static void SimulateOnTapped(Toy toy, Sender sender, Vector2 position);
  static void SimulateOnEndRotation(Toy toy, Sender sender);
  static void SimulateOnEndResetRotation(Toy toy, Sender sender);
  static void SimulateOnAir(Toy toy, Sender sender);
  static void SimulateOnOverSocketEnter(Toy toy, Sender sender, TYSocket& socket);  // always sent by the toy itself
  static void SimulateOnOverSocketDrag(Toy toy, Sender sender, TYSocket& socket);
  static void SimulateOnOverSocketHold(Toy toy, Sender sender, TYSocket& socket);
  static void SimulateOnOverSocketExit(Toy toy, Sender sender, TYSocket& socket);
  static void SimulateOnOverSocketUp(Toy toy, Sender sender, TYSocket& socket);
  static void SimulateOnOverSocketRecieve(Toy toy, Sender sender, TYSocket& socket);
  static void SimulateOnRemovedFromSocket(Toy toy, Sender sender, TYSocket& socket);
  static void SimulateOnOverHoverEnter(Toy toy, Sender sender, TYHovering& hovering);
  static void SimulateOnOverHoverExit(Toy toy, Sender sender, TYHovering& hovering);
  static void SimulateOnOverHoverHold(Toy toy, Sender sender, TYHovering& hovering);
  static void SimulateOnOverHoverDrag(Toy toy, Sender sender, TYHovering& hovering);
  static void SimulateOnOverHoverUp(Toy toy, Sender sender, TYHovering& hovering);
  static void SimulateOnGroundDroped(Toy toy, Sender sender, const Contact& contact);
  static void SimulateOnGroundPlaced(Toy toy, Sender sender, Collider& collider);

 protected:
  // Whoever overrides one calls this one first.
  virtual void OnCreated();
  virtual void OnStarted();
  virtual void OnEnabled();
  virtual void OnDisabled();

 private:
  static constexpr float ChangeRoomTime = 1;  // seconds over a door
  static constexpr double longPast = 0.01;

  int32_t FindStartSocket();
  void Send(std::string_view event);  // to its state machine

  // ---- In the hand: draggable_pointer.cpp

  // Where it was when it was pressed. A release of a finger that has rested gives it back.
  struct Origin {
    Ref<TYSocket> socket;
    TYSocketTag tag;
    Ref<TYSensitiveTargetBase> spot;
    Ref<Transform> parent;
    bool isPlaced = false;  // it didn't lie there by its weight
    int order = 0, layer = 0;
    std::vector<Ref<Transform>> behind, inFront;  // of its siblings
  };
  static constexpr float swelling = 0.08f;

  void AnswerPress();
  void EndSwelling();
  bool CanSwell() const;
  Origin FindOrigin();
  void NoticeMove(Vector2 position);
  void ReturnToOrigin(Vector2 position);
  bool IsInDrawer(Vector2 position) const;
  Rectangle MeasurePictures() const;
  void StartDrag(Vector2 position);
  void SwellInDrawer();
  Vector2 Follow(Vector2 position);
  void CarryThroughDoor(Vector2 position, Vector2 target);
  void PlayPointerSound(const Pointer& pointer);

  // ---- Over sockets and regions: draggable_regions.cpp

  struct Surroundings {
    Ref<TYSocket> socket;  // that it might enter
    Ref<IInput> front;
  };
  Surroundings TrackRegions(Vector2 position);
  void TrackSocket(Ref<TYSocket> socket, Vector2 position);
  bool GiveToSocket(Vector2 position);  // true when one took it
  void DropOnRegion(Vector2 position);
  void SetCurrentSocketTag(const TYSocketTag* entry);
  void PlayReceiveSound(TYSocket& socket);

  // ---- Coming to rest: draggable_landing.cpp

  // On release: lifts it out of what it is stuck in, and says what it would stand on.
  Ref<TYPlacementCollider> FindReleasePlacement();
  // Puts it on that, or lets it fall.
  void LandOnRelease(Ref<TYPlacementCollider> placement, Vector2 position);
  // Among its siblings, to where it was.
  void ReturnBehindOthers();
  bool HangsAgain(const Ref<TYPlacementCollider>& placement);  // true when it would fall from where it hung
  // True when it was let go over one that stands lower.
  bool FallPastOthers(Vector2 position, Ref<TYPlacementCollider>& placement);
  void PassThrough(Collider& shelf, bool pass);
  bool IsKeptBySocket() const;
  bool IsForDrawer() const;
  void RiseToFloor(bool aboveEdge);
  void SettleOn(TYPlacementCollider& placement);  // where it is
  void PlayLandingSound();
  void HandleTrigger(Collider& other);
  void OnTriggerBegan(Collider& other);
  void OnTriggerPersists(Collider& other);
  void OnContactBegan(const Contact& contact);
  void OnContactPersists(const Contact& contact);

  // ---- Its motions: falling.cpp

  Routine YFalling();
  Routine YScaleAndRotate();
  Routine YResetScaleAndRotation();
  void EndReset();
  Routine YResetOffsetPosition();
  void StartFalling();  // anew
  bool IsFree() const;
  void OnContactEnded(const Contact& contact);
  Routine YSliding();
  void StandOver(TYPlacementCollider& placement);
  Ref<TYPlacementCollider> FindPlacementInFall();
  Ref<TYPlacementCollider> FindLastGround();
  void PoseSprites(Vector2 scale, float degrees);

  bool isMoving = false;
  int handovers = 0;
  double tapStart = 0;                // 0: no press is timed
  bool isAnswered = false;            // the press has been heard and seen
  std::optional<Vector2> plainScale;  // of its pictures, which have swollen under the finger
  Origin origin;
  bool hasMoved = false;      // the finger, since it was picked up
  double tapTimerInMenu = 0;  // when a pressed thing begins to swell in the drawer
  Vector2 pointerDownPosition;
  Vector2 startPositionWhenPointerIsDown, positionWhenPointerIsUp;  // its own
  Vector2 pointerOffset;                                            // from the finger; zero: to be measured
  float offsetAnimationProgress = 0;
  Vector2 lastWorldPosition;
  Vector2 mouseDelta;  // how fast it is carried, smoothed, by frame
  float timeOverNavigator = 0;
  Ref<TYRoomNavigator> lastNavigator;

  Ref<ISensitive> currentSensitive;
  Ref<TYHovering> currentHoverObject;
  Ref<IInput> currentInput;
  Ref<TYSocket> currentSocketParent;
  std::optional<TYSocketTag> currentSocketTag;

  Ref<TYPlacementCollider> currentPlacementParent;
  bool isOnCollision = true;
  bool IgnoreTriggerWhenNotDroppedOnGround = false;
  bool ignoreDropOverDragables = false;
  float ignoredHeightOverDragables = -9999;
  float expectedHeight = 0;
  std::vector<Ref<Collider>> collidersListOverDragables;  // that it falls through

  RoutineHandle fallingCorutine, scaleAndRotateCorutine, resetScaleAndRotateCorutine, slidingCorutine;
  mutable Ref<TYPhysics> physics;
  mutable Ref<TYSprites> sprites;
  Ref<StateMachine> fsm;
};

}
