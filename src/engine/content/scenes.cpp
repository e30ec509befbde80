#include "engine/content/scenes.h"

#include <algorithm>
#include <vector>

#include "engine/content/baked.h"
#include "engine/content/building.h"
#include "engine/content/resources.h"

namespace Tillory {

static const AppInfo* openApp = nullptr;
static int currentScene = -1;
static std::unique_ptr<Scene> ownedScene;
static std::shared_ptr<SceneLoad> nextScene;
static std::vector<std::shared_ptr<SceneLoad>> backgroundScenes;
static std::vector<Ref<Transform>> keptRoots;

void Scenes::Open(const AppInfo& app) {
  openApp = &app;
  currentScene = -1;
}
const AppInfo* Scenes::App() { return openApp; }
int Scenes::Count() { return openApp ? static_cast<int>(openApp->scenes.size()) : 0; }
int Scenes::Index() { return currentScene; }

static int IndexOfScene(std::string_view name) {
  for (int i = 0; i < Scenes::Count(); ++i) {
    if (openApp->scenes[static_cast<size_t>(i)] == name) return i;
  }
  LogError("No scene is called ", name);
  return -1;
}

std::shared_ptr<SceneLoad> Scenes::LoadInBackground(int index) {
  auto load = std::make_shared<SceneLoad>();
  load->index = index;
  if (index >= 0 && index < Count()) {
    backgroundScenes.push_back(load);
  } else if (index != -1) {
    LogError("No scene ", index);
  }
  return load;
}
std::shared_ptr<SceneLoad> Scenes::LoadInBackground(std::string_view name) {
  return LoadInBackground(IndexOfScene(name));
}

void Scenes::Load(int index) {
  auto load = LoadInBackground(index);
  if (std::erase(backgroundScenes, load)) nextScene = load;
}
void Scenes::Load(std::string_view name) { Load(IndexOfScene(name)); }

void Scenes::Keep(SceneObject& object) {
  Transform& root = object.transform.Root();
  if (std::find(keptRoots.begin(), keptRoots.end(), &root) == keptRoots.end()) keptRoots.push_back(root);
}

static std::string ReadScene(int index) {
  return ReadBaked(Resources::Folder() + "/" + openApp->name + "/" + openApp->scenes[static_cast<size_t>(index)] +
                   ".scene");
}

// Says goodbye to all but what is kept, also to what is made meanwhile.
static void ClearScene(Scene& scene) {
  for (bool isClear = false; !isClear;) {
    isClear = true;
    for (Transform* root : std::vector(scene.Roots())) {
      if (std::find(keptRoots.begin(), keptRoots.end(), root) != keptRoots.end()) continue;
      DestroyNow(&root->object);
      isClear = false;
      break;
    }
  }
}

static void ChangeScene(int index, const std::string& content) {
  auto next = std::make_unique<Scene>(openApp->scenes[static_cast<size_t>(index)]);
  Scene& old = Scene::Current();
  ClearScene(old);
  for (auto& root : keptRoots) {
    if (root) next->Adopt(root->object);
  }
  Scene::SetCurrent(next.get());
  currentScene = index;
  ownedScene = std::move(next);

  BuiltObjects built;
  ByteReader reader(content);
  if (!BuildObjects(reader, *ownedScene, built)) LogError("Damaged: scene ", ownedScene->Name());
  std::vector<Ref<SceneObject>> roots(built.roots.begin(), built.roots.end());
  for (size_t i = 0; i < roots.size(); ++i) {
    if (built.active[i] && roots[i]) roots[i]->SetActive(true);
  }
}

void Scenes::ChangeIfAsked() {
  std::erase_if(keptRoots, [](auto& root) { return !root; });
  // One that was read in an earlier frame is ready; the first that may take over does.
  for (auto& load : std::vector(backgroundScenes)) {
    if (!load->isRead) {
      load->content = ReadScene(load->index);
      load->isRead = true;
    } else if (load->mayActivate && !nextScene) {
      nextScene = load;
      std::erase(backgroundScenes, load);
    }
  }
  auto load = std::exchange(nextScene, nullptr);
  if (!load) return;
  if (!load->isRead) load->content = ReadScene(load->index);
  load->isRead = true;
  if (!load->content.empty()) ChangeScene(load->index, load->content);
  load->content = {};
  load->isDone = true;
}

void Scenes::Close() {
  keptRoots.clear();
  ClearScene(Scene::Current());
}

}
