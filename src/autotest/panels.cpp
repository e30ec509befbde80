/*
 * Puts up the autotest panels once a game is running, and supplies the helpers with which panels
 * fill and clear their button lists. The switch looks once per frame, so a copy that was taken
 * down before a load is replaced when the load is over.
 */
#include "autotest/panels.h"

#include "core/start/game_manager.h"
#include "engine/content/resources.h"
#include "engine/interface/control.h"
#include "engine/interface/text.h"
#include "engine/services/device.h"
#include "save/sharing.h"

namespace Tillory {

Routine AutoTest_Switch::OnStarted() {
  auto game = Core::TYGameManager::Instance();
  if (!game || Device::Setting("autotest") != "on") co_return;
  auto pattern = Resources::Load<SceneObject>("autotest/panels");
  Core::TYSharing::Instance().onBeforeLoad.Add(*this, &AutoTest_Switch::TakeDown);
  while (game) {
    // `panels` tests false again once TakeDown has destroyed the copy, so this one condition
    // serves both the first start and each later load.
    if (!panels && game->GameStarted() && !game->IsLoading()) {
      panels = Copy(*pattern);
      panels->name = "AutoTest Panels";
    }
    co_await NextFrame();
  }
}

void AutoTest_Pages::Show(int32_t index) {
  // An index outside the list matches no page and so hides them all.
  for (int32_t page = 0; page < std::ssize(pages); ++page) pages[static_cast<size_t>(page)]->SetActive(page == index);
}

void CallOnClick(const Ref<Button>& button, Component& target, std::string_view method, size_t index) {
  if (button) button->calls.push_back({target.object, std::string(method), Text(index)});
}

Button& AddListButton(Button& pattern, Transform& list, std::string_view caption) {
  Button& button = Copy(pattern, &list);
  button.object.name = Text(caption, " Button");
  button.object.SetActive(true);
  button.transform.SetLocalScale({1, 1, 1});
  if (auto label = button.object.GetComponentBelow<InterfaceText>(true)) label->text = caption;
  return button;
}

void ClearButtonList(Transform& list) {
  for (Transform* old : list.Children()) {
    old->object.SetActive(false);  // or it would keep its place for this frame
    Destroy(&old->object);
  }
}

}
