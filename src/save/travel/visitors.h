#pragma once
#include "core/drawer/bottom_menu.h"
#include "save/travel/character_files.h"

namespace Tillory::Core {

// The place in the drawer of somebody who belongs to another app, and has nothing to do with anybody here. Hundreds of
// them wait there once all apps have been played: each is made when the child comes by.
class [[not_saved]] AwaitedVisitor : public Component, public BottomMenu::IMenuLayoutElement {
 public:
  static void Announce(std::shared_ptr<const Traveller> traveller);
  static std::vector<Ref<AwaitedVisitor>> All();
  // For whoever looks for somebody by their number, or for everybody.
  static void Bring(int32_t number);
  static void BringAll();

  Vector2 GetOffsetInMenu() const override { return {}; }
  std::string GetGroupString() const override { return traveller->drawerGroup; }
  const TYShareItem::ShareInformation& Infos() const { return traveller->infos; }

 private:
  void OnLateFrame();
  void Come();

  std::shared_ptr<const Traveller> traveller;
  bool hasCome = false;
};

// Such people can come at any time: nothing of theirs must hear of a load.
bool IsPlainThing(const ClassInfo& type);
// The object that a record tells of, with all that may come into another app.
SceneObject& RestoreTraveller(const std::string& record);
void PutInDrawer(SceneObject& traveller, bool toClosest, bool snap);

struct Visitors {
  // All that belong to other apps, and whoever belongs here and isn't.
  static void Load();
  // They leave, since they are saved elsewhere. Not who has been touched here.
  static void SendAway();
  // With all that it has brought, and will bring again.
  static void SendAway(TYShareItem& visitor);
};

}
