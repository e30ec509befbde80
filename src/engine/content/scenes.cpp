/*
 * Runs the scenes of the played app, one at a time. Loading only leaves a request, in `next` or in
 * `background`; ChangeIfAsked reads it, says goodbye to the old scene, carries over what is kept
 * and builds the new one, at most one change per call. Open has to set the app before a scene can
 * be asked for. The bundles of a scene are held beside it until another takes its place or Close
 * is called.
 */
#include "engine/content/scenes.h"

#include <algorithm>
#include <optional>
#include <vector>

#include "engine/content/baked.h"
#include "engine/content/building.h"
#include "engine/content/bundle.h"
#include "engine/content/resources.h"
#include "engine/objects/destruction.h"
#include "engine/services/preferences.h"

namespace Tillory {

namespace {
struct SceneState {
  std::optional<AppInfo> app;
  int index = -1;
  std::unique_ptr<Scene> scene;
  std::vector<std::shared_ptr<const Bundle>> bundles;  // that it has come from
  std::shared_ptr<SceneLoad> next;
  std::vector<std::shared_ptr<SceneLoad>> background;
  std::vector<Ref<Transform>> kept;
  bool isEnding = false;

  bool IsKept(const Transform* root) const { return std::find(kept.begin(), kept.end(), root) != kept.end(); }
  int Find(std::string_view name) const {
    if (app) {
      auto found = std::find(app->scenes.begin(), app->scenes.end(), name);
      if (found != app->scenes.end()) return static_cast<int>(found - app->scenes.begin());
    }
    LogError("No scene is called ", name);
    return -1;
  }
  void Clear(Scene& old);
  void Change(int to, const std::string& content);
};
}

// Never freed: at exit, others that a scene needs are gone. Scenes::Close() says goodbye in time.
static SceneState& GetScenes() {
  static auto* state = std::make_unique<SceneState>().release();
  return *state;
}

void Scenes::Open(const AppInfo& app) {
  GetScenes().app = app;
  GetScenes().index = -1;
}
const AppInfo* Scenes::App() { return GetScenes().app ? &*GetScenes().app : nullptr; }
static bool IsOwnScene(std::string_view name) { return name.find('/') == name.npos; }
int Scenes::Count() { return App() ? static_cast<int>(std::ranges::count_if(App()->scenes, IsOwnScene)) : 0; }
int Scenes::Index() { return GetScenes().index; }
bool Scenes::IsEnding() { return GetScenes().isEnding; }

// The one with the scene and the one with its data, or none.
static std::vector<std::shared_ptr<const Bundle>> BundlesOfScene(std::string_view name) {
  std::string_view id = name.substr(0, name.find('/'));
  std::vector both{Bundle::Find(id, Bundle::sceneFile), Bundle::Find(id, Bundle::dataFile)};
  if (!both[0] || !both[1]) both.clear();
  return both;
}

bool Scenes::CanLoad(std::string_view name) {
  return App() && std::ranges::count(App()->scenes, name) && (IsOwnScene(name) || !BundlesOfScene(name).empty());
}

void SceneLoad::Read() {
  // Set first, so that a load that fails counts as read too. Its content stays empty, and
  // ChangeIfAsked then leaves the current scene in place.
  isRead = true;
  const AppInfo& app = *Scenes::App();
  const std::string& name = app.scenes[static_cast<size_t>(index)];
  if (IsOwnScene(name)) {
    content = ReadBaked(Resources::Folder() + "/" + app.name + "/" + name + ".scene");
    return;
  }
  bundles = BundlesOfScene(name);
  if (bundles.empty()) return LogError("No bundles for the scene ", name);
  content = bundles[0]->File(name);
}

std::shared_ptr<SceneLoad> Scenes::LoadInBackground(int index) {
  auto load = std::make_shared<SceneLoad>();
  load->index = index;
  if (App() && index >= 0 && index < std::ssize(App()->scenes)) {
    GetScenes().background.push_back(load);
  } else if (index != -1) {
    // An index of -1 comes from Find, which has already logged the unknown name.
    LogError("No scene ", index);
  }
  return load;
}
std::shared_ptr<SceneLoad> Scenes::LoadInBackground(std::string_view name) {
  return LoadInBackground(GetScenes().Find(name));
}

void Scenes::Load(int index) {
  auto load = LoadInBackground(index);
  // Only a load with a good index is in that list, so a bad one leaves an earlier request alone,
  // while a good one replaces it.
  if (std::erase(GetScenes().background, load)) GetScenes().next = load;
}
void Scenes::Load(std::string_view name) { Load(GetScenes().Find(name)); }

void Scenes::Keep(SceneObject& object) {
  Transform& root = object.transform.Root();
  if (!GetScenes().IsKept(&root)) GetScenes().kept.push_back(root);
}

// Says goodbye to all but what is kept, also to what is made meanwhile.
void SceneState::Clear(Scene& old) {
  auto isLeaving = [&](Transform* root) { return !IsKept(root); };
  // The flag ends the loop and is also what IsEnding() reports. The search starts afresh each
  // time, since destroying a root may change the list.
  for (isEnding = true; isEnding;) {
    auto root = std::find_if(old.Roots().begin(), old.Roots().end(), isLeaving);
    if (root == old.Roots().end())
      isEnding = false;
    else
      DestroyNow(&(*root)->object);
  }
}

void SceneState::Change(int to, const std::string& content) {
  auto made = std::make_unique<Scene>(app->scenes[static_cast<size_t>(to)]);
  Clear(Scene::Current());
  // Kept roots must move before the assignment to `scene` frees the old one, and the new scene is
  // made current first so that Scene::Current() is not left with a freed one. `index` still names
  // the old scene during the goodbyes.
  for (auto& root : kept) {
    if (root) made->Adopt(root->object);
  }
  Scene::SetCurrent(made.get());
  scene = std::move(made);
  index = to;

  BuiltObjects built;
  ByteReader reader(content);
  if (!BuildObjects(reader, *scene, built)) LogError("Damaged: scene ", scene->Name());
  std::vector<SceneObject*> active;
  for (size_t i = 0; i < built.roots.size(); ++i) {
    if (built.active[i]) active.push_back(built.roots[i]);
  }
  // They are switched on together, after everything is built, so that each can find the others
  // when it wakes.
  SceneObject::Activate(active);
}

void Scenes::ChangeIfAsked() {
  SceneState& state = GetScenes();
  std::erase_if(state.kept, [](auto& root) { return !root; });
  // What was read in an earlier frame is ready, and the first that may takes over.
  for (auto& load : std::vector(state.background)) {
    // The loop goes over a copy because it erases from the list. A request in `next` goes first,
    // and background loads that are ready wait for a later call.
    if (!load->isRead) {
      load->Read();
    } else if (load->mayActivate && !state.next) {
      state.next = load;
      std::erase(state.background, load);
    }
  }
  // Taken out before the change, so that a Load called during it stays for the next call.
  auto load = std::exchange(state.next, nullptr);
  if (!load) return;
  if (!load->isRead) load->Read();
  if (!load->content.empty()) {
    state.Change(load->index, load->content);
    // This must follow the change: the old bundles may close here and take their assets and
    // templates along, which the old scene could use until its end.
    state.bundles = std::exchange(load->bundles, {});
  }
  load->content = {};
  load->isDone = true;
}

void Scenes::Close() {
  // Otherwise Clear would pass over the kept objects.
  GetScenes().kept.clear();
  GetScenes().Clear(Scene::Current());
  GetScenes().bundles.clear();
  Scene::SetCurrent(nullptr);
  FreeDestroyed();      // at the program's exit the sound would be gone before them
  Preferences::Save();  // the last words may have changed some
}

}
