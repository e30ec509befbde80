#pragma once
#include "core/behaviour.h"
#include "save/rooms/static_saves.h"

namespace Tillory::Custom {

// Saves something of its object apart from the rooms, under a number that content gives it. It has it back as soon as
// it is created, or when the saves are loaded.
class StaticSaverBase : public Behaviour, public Core::IStaticSaveTarget {
 public:
  int32_t ID = 0;

 protected:
  StaticSaverBase() = default;
  virtual void OnCreated();
  void OnDestroyed();

 private:
  int32_t registeredId = 0;  // 0 while it takes no part
};

// Where its object is below its parent.
class TransformSaver : public StaticSaverBase {
 public:
  std::string GetData() override;
  void SetData(std::string_view data) override;
};

// Which of the objects with identifiers are shown, its own and all below it.
class ChildrensActiveSaver : public StaticSaverBase {
 public:
  struct ChildrensData {
    int32_t ID = 0;
    bool activeSelf = false;
  };
  std::vector<ChildrensData> childrens;

  std::string GetData() override;
  void SetData(std::string_view data) override;
};

// The settings of one component, apart from those that refer to something.
class TYComponentSaver : public StaticSaverBase {
 public:
  // For components that must know when they have their settings back.
  class StaticLoaded {
   public:
    virtual ~StaticLoaded() = default;
    virtual void LoadedStaticData() = 0;
  };

  [[not_saved]] Ref<Core::TYBehaviour> component;

  std::string GetData() override;
  void SetData(std::string_view data) override;
};

}
