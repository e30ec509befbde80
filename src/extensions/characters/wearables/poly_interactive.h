#pragma once
#include "core/interactive.h"
#include "core/toys/tags.h"
#include "extensions/characters/wearables/wearing.h"

namespace Tillory::Extensions {

class TYELegCast;

// What a thing of many forms asks of a form that pets wear.
class IPetWearable {
 public:
  virtual ~IPetWearable() = default;
  virtual bool IgnoresSocket(TYSocket& socket) = 0;  // also while it is disabled
  virtual Ref<SceneObject> Folded() const = 0;
};

// A thing with a form for each kind of socket: a scarf for the neck or for the head. It stands before the components
// of its forms, so that the one that it enables still hears of the socket.
class TYEPolyInteractive : public TYInteractive {
 public:
  struct InteractiveModule {
    // Held over its socket: nothing; the thing takes the form; it turns pale, and a copy shows the form.
    enum class PreviewType : int32_t { None, Simple, Faded };

    TYTagsDefinitions::SensitiveType socketTag;
    Ref<TYInteractive> interactive;  // enabled in this form alone; may be none
    Ref<SceneObject> sceneObject;    // its pictures
    PreviewType preview = PreviewType::None;

    void Init() const;
    void Set(bool active, bool isPreview) const;
    bool Fits(TYSocket& socket) const;
  };

  Ref<SceneObject> renderer;               // how it looks in no form; never the toy's main sprite, which is hidden
  std::vector<InteractiveModule> modules;  // the first one that fits is taken

  void Set(int index, bool isPreview);  // -1 is no form
  SceneObject& GeneratePreview(int index, TYSocket& socket);
  void DestroyPreview();

 protected:
  void OnCreated() override;
  void OnPointerDown(Sender sender, Vector2 position) override;
  void OnOverSocketEnter(TYDraggableObject& sender, TYSocket& socket) override;
  void OnOverSocketDrag(TYDraggableObject& sender, TYSocket& socket) override;
  void OnOverSocketExit(TYDraggableObject& sender, TYSocket& socket) override;
  void OnOverSocketRecieve(TYDraggableObject& sender, TYSocket& socket) override;
  void OnRemovedFromSocket(TYDraggableObject& sender, TYSocket& socket) override;

 private:
  void OnStarted();
  void OnDisabled();
  int GetIndex(TYSocket& socket) const;
  Ref<TYInteractive> Form(int index) const;
  void ActAsPreview(TYSocket& socket, bool active);

  Vector2 draggableOffset;
  int current = -1;
  Ref<TYSocket> parentSocket;
  Ref<TYSocket> previewedIn;  // of a copy
  Ref<TYELegCast> heldCast;   // the form that is previewed, if it is a cast
  WearFade fade{*this, {.out = 2, .in = 2}};
  WearPreview preview{*this};
};

}
