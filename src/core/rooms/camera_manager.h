#pragma once
#include "core/start/general_game_manager.h"
#include "core/start/manager.h"
#include "core/touch/input.h"

namespace Tillory {
class Camera;
struct Touch;
}

namespace Tillory::Core {

class TYCameraBounds;
class TYDraggableObject;

// Hands every finger to what lies under it, and moves the camera through a room and from one room to the next. A finger
// that holds nothing slides the camera, or the drawer while it is below world height 0.
class TYCameraManager : public ManagerSingleton<TYCameraManager> {
 public:
  using RoomInformations = TYGeneralGameManager::RoomInformations;
  using ClickDelegate = Event<Vector2>;
  using SlideDelegate = Event<Vector2>;
  using RoomDelegate = Event<RoomInformations&>;
  using MoveDelegate = Event<float>;

  LayerMask interactiveLayer;  // where touchable things are looked for
  float scrollSpeed = 0.5f;    // squared, it is how far the camera goes in a frame when a toy is held at the very edge

  ClickDelegate onPointerDown;           // every finger that touches, where in the world
  ClickDelegate onPointerDownUnderMenu;  // one that hit nothing, above the drawer
  ClickDelegate onPointerUp;             // every finger that lifts, where in the world
  ClickDelegate onPointerStay;           // every frame that a finger stays, where on the screen
  SlideDelegate onUnderMoved;            // a finger moved below height 0: by how many pixels, turned round
  RoomDelegate onRoomChanged;            // before the camera stands in the new room
  MoveDelegate onCameraMoved;            // its new x

  // ---- Rooms

  RoomInformations* CurrentRoom() const;  // nullptr until the game has shown its first one
  // The location is the camera's place in the room, 0 at its left end to 1; below 0, where it stood there last. -0.1 in
  // the room where it already is changes nothing.
  void GoToRoom(const RoomInformations& roomInfo, float startLocation, float delay = 0);
  bool GoToRoom(std::string_view room, float startLocation, float delay = 0);  // false when there is no such room
  // For lifts and whatever else takes its time: leads on only if the camera still shows the room that they leave, not a
  // FullView, and is on its way to no other. False when it stays.
  bool TakeAlong(const RoomInformations& from, const RoomInformations& to, float startLocation, float delay = 0);
  bool CallOffChange(const RoomInformations& to);  // one that still waits for its delay; false when none does
  // 0 at the room's left limit to 1 at its right one.
  static float PlaceInRoom(const RoomInformations& room, float x);
  // For those who set themselves up for the current room.
  void SendRoomChangedEvent();

  // ---- Camera

  Camera& GameCamera();
  Transform& CameraTransform();
  TYCameraBounds& CameraBounds();
  float HalfCameraWidth();
  float MillimetresInWorld(float millimetres);        // of the glass
  bool IsAtRest(Vector2 start, Vector2 position);     // a finger rolls a little by itself, and what it holds with it
  void Slide(Vector2 positionDelta, float speedMul);  // by pixels, once a frame
  bool Scroll(Vector2 pos);                           // because something is held there, near an edge of the screen
  void SetCameraXPosition(float x) { cameraXPosition = x; }  // where sliding goes on from
  float ClampToRoom(const RoomInformations& room, float x);  // where the camera shows nothing beside it
  void SlideTo(float x);                                     // at once, as far as a finger could slide it
  void UpdateCrop();                                         // after a room has begun or ceased to stand still
  void HitCamera();

  // ---- Fingers

  // What lies in front at a place in the world and can be touched.
  Ref<IInput> GetObjectAtPosition(Vector2 position) const;
  // What a finger means that presses there: also the nearest thing beside it, unless it lies on one itself.
  Ref<IInput> FindPressed(Vector2 position);
  bool IsPointerOverInteractiveObj() const;
  std::vector<Ref<IInput>> GetCurrentObjects() const;
  Ref<IInput> GetObjectOfPointer(int pointerID);
  int SpeakingFinger() const { return speakingFinger; }  // whose press, move or release is being told
  int GetNumberOfInputs() const { return static_cast<int>(inputsWithObjects.size()); }
  const std::vector<int>& InputsWithoutObjects() const { return inputsWithoutObjects; }

  // Puts another object into the finger that holds one.
  void SetDraggable(const Ref<IInput>& current, TYDraggableObject& toSet, Vector2 position);
  // Puts an object into a finger that is down; an error when that holds one already. -1 is the mouse.
  void SetDraggable(int pointerId, TYDraggableObject& toSet);
  bool WasGiven(const TYDraggableObject& object) const;  // by one of these, to the finger that holds it
  void DropDraggable(TYDraggableObject& object);
  void DropAllObjects();

  void HandleAwake() override;
  void HandleStart() override;
  void HandleUpdate() override;

 private:
  struct HeldObject {
    int pointerID;
    Ref<IInput> object;
    Vector2 position;       // of the finger in the world, as last seen
    int64_t frame;          // in which it was taken
    Vector2 start;          // of the finger on the screen
    bool hasMoved = false;  // since then
    bool isGiven = false;   // by SetDraggable: the finger didn't press it
  };

  void PointerMultiInput();
  void HandlePointerDown(Vector2 worldPosition, int pointerID);
  void HandlePointerHold(Vector2 worldPosition, Vector2 worldDelta, Vector2 screenDelta, int pointerID, bool moved,
                         int pointerIndex);
  void HandlePointerUp(Vector2 worldPosition, int pointerID);
  HeldObject* FindHeld(int pointerID);
  void Hold(int pointerID, const Ref<IInput>& object, Vector2 position);
  void LetGo(int pointerID);
  bool TurnIntoSwipe(int pointerID);

  void HandleScrollAndSlide();
  bool Leads(const Touch& touch);
  void FollowFinger(Vector2 worldPosition, Vector2 screenDelta);
  void HandleDelayedRoom();
  void EnterRoom(RoomInformations* room, float startLocation);
  void MoveCamera(float x);

  std::vector<HeldObject> inputsWithObjects;  // in the order in which they were taken
  HeldObject released{};                      // hears just now that its finger lets go
  std::vector<int> inputsWithoutObjects;
  int leadingFinger = -1;  // that slides the room; -1 is none
  int speakingFinger = -1;

  int currentRoom = -1;  // its place in the table of rooms
  std::optional<RoomInformations> delayedRoom;
  float delayedRoomLocation = 0;
  float ownHeight = 0;            // of the camera, in all rooms
  float cameraXPosition = 0;      // where sliding moves the camera
  float lastCameraPositionX = 0;  // as last told
  float LerpDelta = 0;            // pixels a frame; the camera glides on with it
  int64_t slideFrame = -1, scrollFrame = -1;
  std::optional<double> enterTime;
  float croppedAspect = 0;  // of the screen
  Ref<Camera> gameCamera, overlayCamera;
};

}
