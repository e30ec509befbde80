#pragma once
#include "core/behaviour.h"

namespace Tillory {
class SpriteRenderer;
namespace Custom {
class TYRuntimeResources;
}
}

namespace Tillory::Core {

// Shows something that is in memory only while the camera is in its room.
class [[not_recorded]] RuntimeResourceBase : public Behaviour {
 public:
  uint32_t objectID = 0;  // in the table of TYRuntimeResources

  void Load();
  void Unload();

 protected:
  virtual Object* GetObject() = 0;
  virtual void SetObject(Object* shown) = 0;
  virtual const ClassInfo& GetObjectType() = 0;

 private:
  Ref<Custom::TYRuntimeResources> RuntimeResources();

  bool loaded = true;  // the scene comes with it
  Ref<Custom::TYRuntimeResources> runtimeResources;
};

// A sprite, shown by the renderer of its own object.
class ResourcesRuntimeSprite : public RuntimeResourceBase {
 protected:
  Object* GetObject() override;
  void SetObject(Object* shown) override;
  const ClassInfo& GetObjectType() override;

 private:
  SpriteRenderer& Renderer();
  Ref<SpriteRenderer> spriteRenderer;
};

// Marks a sprite that its room may give back while the camera is elsewhere.
class RuntimeSprite : public Behaviour {
 public:
  Ref<SpriteRenderer> GetSpriteRenderer() const;
};

}
