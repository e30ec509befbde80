/*
 * Keeps prizes hidden in their rooms until they are won, then brings them to their places and
 * turns them into ordinary objects. Winning first writes the gift's id to the preferences, and
 * only then moves the gift, so the list is ahead of the saved room; ShowWonGifts evens that out
 * after a load. TYGiftsManager offers only inactive gifts, and only once its start has come, when
 * the gifts have had their chance to hide.
 */
#include "core/rewards/gifts.h"

#include "core/drawer/position_animator.h"
#include "core/pool/identifier.h"
#include "core/reports/logging.h"
#include "core/rewards/presenting.h"
#include "core/rooms/camera_manager.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "core/utilities.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/physics/collider.h"
#include "engine/services/preferences.h"
#include "save/sharing.h"

namespace Tillory::Core {

static constexpr float giftEffectSeconds = 4;

// ---- Both kinds

std::string Prize::GetPrefsId() const { return Identifier() ? PrefsIdOf(object) : "__"; }
// The underscore in front keeps one name from being found inside another: "_ball (" doesn't occur
// in "_football (". Two objects with the same name share one entry, though, so names of prizes
// must differ.
std::string Prize::PrefsIdOf(const SceneObject& thing) {
  return Text("_", thing.name, " (Tillory.Core.TYIdentifier)_");
}

bool Prize::IsWon() const { return Preferences::GetText(PrefsKey()).find(GetPrefsId()) != std::string::npos; }

// The flag is used up by the first hiding, so a prize that is set up again later isn't hidden a
// second time.
void Prize::HideUnlessWon(bool& hideGiftOnStart) {
  if (IsWon()) return BecomeOrdinary();
  if (!std::exchange(hideGiftOnStart, false)) return;
  if (auto identifier = Identifier()) identifier->OnCreated();
  SetActive(false);
}

void Prize::RememberAsWon() {
  // Ids are strung together without a separator, as each brings its own underscores.
  Preferences::SetText(PrefsKey(), Preferences::GetText(PrefsKey()) + GetPrefsId());
  Preferences::Save();
}

bool Prize::ShowPlace(TYGeneralGameManager::RoomInformations& room, float x) {
  auto* known = TYGeneralGameManager::Instance()->ReturnReferencedRoom(room);
  if (!known) {
    // An empty name means that no room was set, which is no mistake; only an unknown name is
    // reported.
    if (!room.RoomName.empty()) ComplainOnce("there is no room ", room.RoomName);
    return false;
  }
  // The caller's entry is replaced by the full one that the game manager knows.
  room = *known;
  TYCameraManager::Instance()->GoToRoom(room, Clamp01(TYCameraManager::PlaceInRoom(room, x)));
  return true;
}

// It stays until the frame ends, but a save before that doesn't hold it.
void Prize::BecomeOrdinary() {
  SetDoNotSave(neverSaved);
  Destroy(this);
}

// ---- For hearts

void TYGiftItem::OnCreated() {
  // Noted before the gift screen can move the gift, since the flight, the camera and PutBack all
  // rely on it.
  if (startPositon.x == 0) startPositon = WorldPosition3();
  HideUnlessWon(hideGiftOnStart);
}

void TYGiftItem::AllocateGift(int pointerId, const Ref<Transform>& parent) {
  originalParent = parent;
  // Written down before it arrives, so a flight that is cut short still counts as won.
  RememberAsWon();
  // A flying gift keeps this component until it lands, because Land and BeforeSave belong to it.
  // The other kinds give it up at once.
  if (type == GiftType::FlyToPositon) {
    Fly();
  } else {
    auto toy = GetComponent<TYDraggableObject>();
    if (type == GiftType::Draggable && Needs(toy, "TYDraggableObject"))
      TYCameraManager::Instance()->SetDraggable(pointerId, *toy);
    BecomeOrdinary();
  }
  onGiftAllocated(object);
}

void TYGiftItem::Fly() {
  TYSharing::Instance().onBeforeSave.Add(*this, &TYGiftItem::BeforeSave);
  Transform& camera = TYCameraManager::Instance()->CameraTransform();
  Vector2 offset = camera.Position() - WorldPosition3();
  if (ShowPlace(RoomTag, startPositon.x)) SetWorldPosition(Vector2(camera.Position()) + offset);
  SetWorldPositionZ(startPositon.z);
  // No finger may catch it in flight; TakeItsPlace makes it touchable again.
  SetTouchable(false);
  auto& flight = object.AddComponent<TYAnimate>();
  flight.SetDoNotSave(neverSaved);
  flight.PositionAnimate(startPositon, 0.2f, {{*this, &TYGiftItem::Land}});
}

void TYGiftItem::Land() {
  // The component is destroyed only at the end of the frame, so its prefab and position can still
  // be used below.
  TakeItsPlace();
  Celebrate(particleSystemPrefab, WorldPosition3(), giftEffectSeconds);
}

void TYGiftItem::BeforeSave() {
  // Destroyed at once and before the move, or the animation could shift the gift again and call
  // Land a second time.
  DestroyNow(GetComponent<TYAnimate>());
  transform.SetPosition(startPositon);
  TakeItsPlace();
}

// The common end of a landing and of a flight that a save cuts short. Unsubscribing comes first,
// as later saves have nothing left to finish.
void TYGiftItem::TakeItsPlace() {
  TYSharing::Instance().onBeforeSave.Remove(*this, &TYGiftItem::BeforeSave);
  PutOnLayer(object, SpriteLayer::S_INTERACTIVE);
  for (auto& picture : GetComponentsBelow<SpriteRenderer>(true)) {
    if (picture->sprite) picture->color.a = 1;
  }
  transform.SetParent(originalParent);
  SetTouchable(true);
  BecomeOrdinary();
}

void TYGiftItem::SetTouchable(bool touchable) {
  auto toy = GetComponent<TYDraggableObject>();
  if (auto collider = toy && toy->Physics() ? toy->Physics()->DraggableCollider() : nullptr)
    collider->SetEnabled(touchable);
}

// ---- For a day

void TYDayGiftItem::OnCreated() {
  if (startPositon == Vector3()) startPositon = WorldPosition3();
}

void TYDayGiftItem::AllocateGift() {
  RememberAsWon();
  // Played before the move below, so it appears where the gift is now.
  auto effect = Celebrate(particleSystemPrefab, WorldPosition3(), giftEffectSeconds);
  auto own = GetComponent<SortingGroup>();
  if (auto group = effect ? effect->GetComponent<SortingGroup>() : nullptr; group && own) {
    // Draws the effect's group at the same depth as the gift's own; this needs a group on both.
    group->sortingOrder = own->sortingOrder;
    group->SetSortingLayerID(own->SortingLayerID());
  }
  if (ShowPlace(RoomTag, startPositon.x)) SetWorldPositionZ(-WorldPositionZ());
  SetWorldPosition(startPositon);
  // Without an effect, listeners get the gift itself.
  onGiftAllocated(effect ? *effect : object);
  BecomeOrdinary();
}

// ---- Picking

void TYGiftsManager::HandleAwake() {
  ManagerSingleton::HandleAwake();
  started = false;
  auto& loaded = TYSharing::Instance().onAfterLoad;
  // Removed before it is added, so waking up twice doesn't subscribe twice.
  loaded.Remove(*this, &TYGiftsManager::ShowWonGifts);
  loaded.Add(*this, &TYGiftsManager::ShowWonGifts);
}

// The list is written at once, the room only at the next pause: after a crash between the two they are still hidden.
void TYGiftsManager::ShowWonGifts() {
  for (auto& gift : TYUtilities::FindAllComponentsOfType<Prize>()) {
    // Active gifts need no help, and those not won stay hidden.
    if (gift->Active() || !gift->IsWon()) continue;
    gift->BecomeOrdinary();
    gift->SetActive(true);
  }
}

std::vector<Ref<TYGiftItem>> TYGiftsManager::HiddenGifts() const {
  if (!started) {
    TYCDebugLogDisplayer::OwnPrinterError("Please call this after all objects are initialized!");
    return {};
  }
  auto gifts = TYUtilities::FindAllComponentsOfType<TYGiftItem>();
  // A gift that is revealed in a bubble is active, and so doesn't count as hidden.
  std::erase_if(gifts, [](auto& gift) { return gift->Active(); });
  return gifts;
}

std::vector<Ref<TYGiftItem>> TYGiftsManager::GetRandomGifts(int count, int32_t seed) const {
  auto gifts = HiddenGifts();
  TYUtilities::Shuffle(gifts, seed);
  // Asking for 5 when 2 are hidden gives 2. A negative count is raised to 0 before the cast, which
  // would otherwise make it huge.
  gifts.resize(std::min(gifts.size(), static_cast<size_t>(std::max(count, 0))));
  return gifts;
}

Ref<SceneObject> TYGiftsManager::GetRandomGift() const {
  auto gifts = HiddenGifts();
  if (gifts.empty()) return nullptr;
  TYUtilities::Shuffle(gifts);
  return gifts.front()->object;
}

}
