#pragma once
#include <optional>

#include "core/interactive.h"
#include "engine/sound/audio_clip.h"

namespace Tillory {
class BoxCollider;
class RigidBody;
class SpriteRenderer;
}

namespace Tillory::Extensions {

// Lets toys of one kind be piled up: let go over another, or fallen on it, this one joins its pile.
//
// The lowest is the root. The others, its members, lie in "Stack" below its pictures and are out of the physics: a
// finger on the root carries them all, a finger that pulls at the top takes the last one off. In content a pile is
// toys side by side, of which the root names the others: TYEStackable stack=[Plate2 Plate3].
class TYEStackable : public TYInteractive {
 public:
  std::string ID;        // its kind
  bool canStack = true;  // it may join a pile, and its own may grow
  bool canStackOnTopOfThis = true;
  bool unstackWhenDestroyed = false;  // its members leave play with it
  int32_t stackLimit = -1;            // with the root; below 0 there is none
  Ref<AudioClip> stackingSound;       // or else that of its landing
  bool precisePlacement = false;      // members lie by their colliders, and not by steps
  float stackHeightOffset = 0.3f;     // a step, or the gap between colliders
  float stackDepthOffset = -0.01f;
  float stackCheckDistance = 0.1f;                 // sideways, from the toy below it
  Color selectedColor{0, 1, 0, 1};                 // while it is held over a pile that it may join
  std::vector<Ref<TYEStackable>> stack;            // its members, the lowest first
  std::vector<Ref<RigidBody>> disabledList;        // of its sockets, while others lie on it
  [[not_saved]] bool overrideReparenting = false;  // what is pulled off gets the root's parent

  // All are raised on the root: first with who came or left, then with the root itself.
  Delegate OnStack, OnStackParent;
  Delegate OnUnstack, OnUnstackParent;

  // The root of its pile, or of the one that it is held over.
  Ref<TYEStackable> GetStackParent() const { return stackParent; }
  void SetStackParent(const Ref<TYEStackable>& parent) { stackParent = parent; }
  Ref<TYEStackable> GetLastMember();      // or itself
  bool CheckStackLimit(int count) const;  // whether a toy may join that carries so many

  // Join the pile of that toy if it may, and if that then fits into the socket; or the stack parent's. They return the
  // root, or none.
  Ref<TYEStackable> AddToStackParent(const Ref<TYEStackable>& parent, const Ref<TYSocket>& socket = {});
  Ref<TYEStackable> AddToStack(bool refresh, bool playSound);
  void CustomMoveToPlace();  // at once, and not only at the end of the frame
  void Parent_AddToStack(TYEStackable& stackable, bool refresh);
  void Parent_RefreshStack();
  void UnStack(const Ref<TYEStackable>& stackable);  // none takes the whole pile apart
  void OnUnstackDown(Sender sender, Vector2 position);

  void SetAsChild(bool active, bool enableUnstack, bool checkParentForKinematic);
  void SetSubRigidBodies(bool enable);

 protected:
  void OnCreated() override;
  void OnPointerDown(Sender sender, Vector2 position) override;
  void OnPointerHold(Sender sender, Vector2 position) override;
  void OnPointerUp(Sender sender, Vector2 position) override;
  void OnTapped(TYDraggableObject&) override { Hop(); }
  void OnBeforeSocketReceive(TYDraggableObject& sender, TYSocket& socket) override;
  void OnAir(TYDraggableObject& sender) override;

 private:
  void MakeHolder(Transform& pictures);
  void OnStarted();
  void OnDisabled() { Deselect(); }
  void SetStackParentDyanmic();

  bool StackablesTouching();
  bool CheckStackability(TYEStackable& target, const Ref<TYSocket>& socket);
  bool CheckIfFitsIntoSocket(TYEStackable& stackable, Ref<TYSocket> socket);
  bool ShouldIgnoreSocket(TYSocket& socket);
  void Select();
  void Deselect();

  Routine IE_OnPointerUp();
  void Join(TYEStackable& root, bool refresh, bool playSound);
  Routine CR_Parent_RefreshStack();
  Vector3 PlaceOf(size_t index);
  void FindMembers();

  void Hop();
  Routine IE_Hop();
  void EndHop();
  void OnBeforeSave() { EndHop(); }

  void Leave();
  void OnDraggableDestroy();
  void TakeOff(TYEStackable& member, const Ref<Transform>& parent);

  Ref<TYDraggableObject> draggable;  // none when it is set up wrongly
  Ref<TYEStackable> stackParent;
  bool isMember = false;
  Ref<Transform> stackHolder;
  Ref<BoxCollider> unstackCollider;
  Ref<RigidBody> unstackRigidBody;
  std::vector<std::pair<Ref<SpriteRenderer>, Color>> tinted;  // with their own colours
  RoutineHandle joining, placing, hopping;                    // on the game manager
  std::optional<Vector3> hopsFrom;                            // while its pictures are in the air
};

}
