#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/content/asset.h"
#include "engine/objects/scene_object.h"

namespace Tillory {

class Bundle;
struct BuiltObjects;

// All that was baked, by its path in content/: pictures, sounds, settings, and prefabs as templates to copy. Each is
// loaded when it is first asked for. Names are those of rooms: "furniture/lamp-on" is looked for in the folder of
// the app that is played, then as "pictures/furniture/lamp-on".
class Resources {
 public:
  // Takes everything from a folder that was baked. False when there is nothing to use; the log says why.
  static bool Open(const std::string& folder);
  static const std::string& Folder();
  // The data of an extension, whose names come before the app's. Dropping them frees all that was loaded of them.
  static void AddPack(const Bundle& pack);
  static void DropPack(const Bundle& pack);

  template <class T>
  static Ref<T> Load(std::string_view path) {
    return FromFound<T>(Find(path, Wanted<T>()));
  }
  // All of a class below a folder, in order of their paths; the played app's own come first.
  template <class T>
  static std::vector<Ref<T>> LoadAll(std::string_view folder) {
    std::vector<Ref<T>> all;
    for (int32_t number : NumbersBelow(folder, Wanted<T>())) {
      if (auto found = FromFound<T>(Find(number, Wanted<T>()))) all.push_back(found);
    }
    return all;
  }
  // Frees an asset. References to it read as none; whoever asks for it again gets a new one.
  static void Release(Object* asset);
  template <class T>
  static void Release(const Ref<T>& asset) {
    Release(asset.Target());
  }

  // The shortest name that finds this asset, or the template that this object stands on. What the
  // game has made itself has only its name.
  static std::string PathOf(const Object& found);
  // The number that an asset or the root of a template keeps for good; 0 for everything else.
  static int32_t NumberOf(const Object& found);

  // The asset or template of a number, or nullptr. Of a template, the root.
  static Object* Find(int32_t number, const ClassInfo& type);
  static Object* Find(std::string_view path, const ClassInfo& type);
  static const BuiltObjects* FindTemplate(int32_t number);

 private:
  // Components stand on templates.
  template <class T>
  static const ClassInfo& Wanted() {
    if constexpr (std::is_base_of_v<Component, T>)
      return ClassTable<SceneObject>::info;
    else
      return ClassTable<T>::info;
  }
  template <class T>
  static Ref<T> FromFound(Object* found) {
    if constexpr (std::is_base_of_v<Component, T>) {
      return found ? static_cast<SceneObject*>(found)->GetComponentBelow<T>(true) : nullptr;
    } else {
      return static_cast<T*>(found);
    }
  }
  static std::vector<int32_t> NumbersBelow(std::string_view folder, const ClassInfo& type);
};

// What the family's apps say of themselves, the first one first.
struct AppInfo {
  std::string name;  // of its folder
  std::string title, package;
  std::vector<std::string> scenes;  // its own, then those of its extensions as "ID/SCENE"
};
struct Apps {
  static const std::vector<AppInfo>& All();
  static const AppInfo* Find(std::string_view name);
};

}
