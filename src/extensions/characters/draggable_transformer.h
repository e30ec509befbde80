#pragma once
#include "core/behaviour.h"
#include "core/sockets/socket_tag.h"
#include "extensions/characters/character_kinds.h"

namespace Tillory::Extensions {

class TYECharacterController;

struct DT_TransformModule {
  bool checkCharacterBodyType = false;
  CharacterBodyType bodyType = CharacterBodyType::Adult;
  bool checkCharacterGender = false;
  CharacterGender characterGender = CharacterGender::Male;
  bool checkCharacterState = false;
  CharState characterState = CharState::Standing;
  TYTagsDefinitions::SensitiveType socketTag;
  Vector2 position;
  float rotation = 0;
  float scale = 1;
  FlipDirection flip = FlipDirection::None;  // only stored
  bool ignoreThisSocket = false;
  Ref<SceneObject> go;  // is shown in place of defaultGO
};

// Beside a toy that sits and looks differently in some sockets, by whose they are: a rucksack on a child's back.
class TYEDraggableTransformer : public TYBehaviour {
 public:
  bool applyAsOverride = false;                    // the toy itself is moved, and not only its pictures
  std::vector<DT_TransformModule> transformators;  // the first one that matches counts
  Vector2 oPosition, oPosition2;                   // where the toy and its pictures were before
  Ref<SceneObject> defaultGO;

  void Apply(TYSocket& socket);  // as if it had just been received there

 private:
  void OnEnabled();
  void OnStarted();
  const DT_TransformModule* CheckBeforeTransform(const TYSocket& socket) const;
  bool IgnoreInterogation(TYSocket& socket);
  void OnReceived(Sender, TYSocket& socket) { Apply(socket); }
  void RecordStart(const TYSocket& socket);
  void ChangeTransform(const DT_TransformModule* record);
  void CharacterStateChanged();
  void OnRemoved();
  void Show(const Ref<SceneObject>& look);
  void Follow(const Ref<TYECharacterController>& wearer);

  Ref<TYDraggableObject> draggable;
  Ref<TYECharacterController> character;
  float oRotation = 0, oScale = 1, oRotation2 = 0, oScale2 = 1;
  bool isInSocket = false;
};

}
