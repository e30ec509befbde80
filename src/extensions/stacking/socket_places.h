#pragma once
#include "core/interactive.h"
#include "core/pool/references.h"
#include "core/sockets/socket_tag.h"

// Where and how a toy sits in a socket, beyond what its tag says.
namespace Tillory::Extensions {

// ---- Beside a socket

// Each of certain toys has a place of its own, and the socket notices no others.
class TYEPositionInSocket : public TYBehaviour {
 public:
  struct RSceneObjectTransformPair {
    RSceneObject receivedID;
    Ref<Transform> receivedTransform;
  };
  std::vector<RSceneObjectTransformPair> rmgList;

  bool ShouldBeIgnored(TYDraggableObject& draggable, Vector2 position);
  Ref<Transform> GetTransformFromRSceneObject(const TYDraggableObject& draggable) const;  // its place, or none
  void HandleReceive(Sender sender, TYDraggableObject& draggable);

 private:
  Routine OnStarted();
  const RSceneObjectTransformPair* FindPair(const TYDraggableObject& draggable) const;
};

// A row that fills from its beginning, and closes up when one is taken: books on a shelf. The places lie below the
// socket, and have no children of their own.
class TYEOrderedSocketPositions : public TYBehaviour {
 public:
  std::vector<Ref<Transform>> positions;

  void FindPlace(TYDraggableObject& draggable);
  void OrderObjects();  // each moves up by one place at most
  void PlaceObject(const Ref<TYDraggableObject>& draggable, const Ref<Transform>& position);

 private:
  void OnCreated();
  void HandleReceivedObject(Sender sender, TYDraggableObject& draggable);
};

// Turns what comes, by its name.
class TYERotateInSocket : public TYBehaviour {
 public:
  struct DraggRotate {
    std::string containName;
    float rotate = 0;
  };
  std::vector<DraggRotate> rotateList;
  bool onlyAcceptList = false;

  bool IgnoreDraggable(TYDraggableObject& draggable, Vector2 position);  // minds capitals
  void HandleRecieve(Sender sender, TYDraggableObject& draggable);       // doesn't

 private:
  void OnStarted();
};

// ---- On a toy

// Its pictures have another size in certain sockets.
class TYEScaleInSocket : public TYInteractive {
 public:
  struct Module {
    TYTagsDefinitions::SensitiveType socketTag;
    float scale = 0;
  };
  bool beforeReceive = false;  // already while it glides there
  std::vector<Module> modules;

  void ScaleMe(TYSocket& socket);

 private:
  void OnStarted();
  void OnEnabled();
  void BeforeReceive(Sender sender, TYSocket& socket);
  void AfterReceive(Sender sender, TYSocket& socket);
  void Removed() { Resize(1); }
  void Resize(float scale);
  void Refit();

  Ref<TYDraggableObject> draggable;
};

// While it is held, a pale copy shows on each spot that is kept for it (TYSimpleSensitiveTarget): a piece of a puzzle.
class TYEPlaceInSocket : public TYInteractive {
 public:
  TYSocketTag socket;  // only its tag counts

  void OnBeforeSave() { RemoveGhosts(); }

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;
  void OnPointerUp(Sender, Vector2) override { RemoveGhosts(); }

 private:
  void OnDisabled();
  void MakeGhost(TYSocket& holder, const Transform& spot);
  void RemoveGhosts();

  std::vector<Ref<SceneObject>> destroyGoGP;
};

}
