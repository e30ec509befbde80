/*
 * Puts video buttons on items that are still locked and takes them away once a video has been
 * watched. The locker goes through its buttons after a load or a save, or when focus returns, and
 * locks those that are due. A tapped button listens to the video source and hands itself to a
 * confirmation popup when the video has paid; GetReward then writes the unlock down and frees the
 * item. Between times the buttons are parked under the locker, so that they outlive the rooms and
 * characters they were on.
 */
#include "services/ads/locks.h"

#include <ctime>

#include "core/start/game_manager.h"
#include "core/touch/clickable.h"
#include "core/toys/physics_link.h"
#include "engine/frame.h"
#include "engine/physics/collider.h"
#include "engine/services/preferences.h"
#include "engine/time/calendar.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "extensions/characters/character_controller.h"
#include "extensions/characters/wearables/mannequin.h"
#include "save/sharing.h"
#include "services/ads/monetization_canvas.h"
#include "services/reports/ad_events.h"

namespace Tillory::Custom {

// Used both to write and to read the date. After a change here, dates saved in the old form may no
// longer be readable, and DayHasPassed takes an unreadable date as passed.
static constexpr const char* unlockDateForm = "%Y-%m-%d %H:%M:%S";

static std::tm LocalTimeNow() {
  std::time_t seconds = Calendar::Now();
  std::tm parts{};
  localtime_r(&seconds, &parts);
  return parts;
}

// Calls use(source) for whoever tells how a video ends. The fake ad and the manager name their events alike.
template <class Use>
static void WithVideoSource(Use use) {
  if (auto fake = IAP::FakeAdInUse()) return use(*fake);
  if (AdsManager::Instance()) use(*AdsManager::Instance());
}

// ---- The button's look

void RewardedVideoButton::OnStarted() {
  auto clickable = GetComponent<Core::TYClickableObject>();
  if (Needs(clickable, "a TYClickableObject"))
    clickable->OnPointerUp.Add(*this, &RewardedVideoButton::HandleOnPointerUp);
  // In debug mode CanShowVideoNow is true whatever the networks have, so their news must not
  // darken the button.
  if (!AdsManager::Instance() || AdsManager::Instance()->debugMode) return;
  AdsManager::onRewardedAvailable.Add(*this, &RewardedVideoButton::EnableButton);
  AdsManager::onRewardedNotAvailable.Add(*this, &RewardedVideoButton::DisableButton);
}

void RewardedVideoButton::SetButtonState() {
  if (auto ads = AdsManager::Instance())
    ads->CanShowVideoNow() ? EnableButton() : DisableButton(ads->rewardedFailReason);
}

void RewardedVideoButton::EnableButton() {
  isButtonDisabled = false;
  // The button's own picture goes before the locker's common one. If there is neither, ShowLook
  // leaves the present picture.
  ShowLook(enabledSprite || !CharacterLocker::Instance() ? enabledSprite : CharacterLocker::Instance()->enabledSprite);
}

void RewardedVideoButton::DisableButton(const std::string& reason) {
  // Kept in the manager, so that SetButtonState can give the reason again when a button is locked
  // later.
  if (AdsManager::Instance()) AdsManager::Instance()->rewardedFailReason = reason;
  isButtonDisabled = true;
  // Lets the next tap be reported again, once for each time that the button is disabled.
  clickedWhileDisabled = false;
  ShowLook(disabledSprite || !CharacterLocker::Instance() ? disabledSprite
                                                          : CharacterLocker::Instance()->disabledSprite);
}

void RewardedVideoButton::ShowLook(const Ref<Sprite>& sprite) {
  if (auto picture = GetComponentBelow<SpriteRenderer>(true); picture && sprite) picture->sprite = sprite;
}

// ---- From the tap to the reward

void RewardedVideoButton::HandleOnPointerUp() {
  if (App::IsPaused()) return;  // the save lifts all fingers
  LogInfo("Clicked ", object.name);
  if (isButtonDisabled) {
    // The first tap on a dark button is reported, and further ones are dropped until DisableButton
    // runs again.
    if (std::exchange(clickedWhileDisabled, true)) return;
    LogInfo("Disabled: ", object.name);
    if (auto reports = FB::FirebaseFreemiumEvents::Instance()) reports->HandleRewardedDisabledEvent(object.name);
    return;
  }
  auto ads = AdsManager::Instance();
  // ShowRewardedVideo clears the flag at the end of the frame. A second tap before that would add
  // the listeners twice and ask for two videos.
  if (!ads || std::exchange(hasClickedButton, true)) return;
  // Must be set before the video starts: AdsManager goes by it for the drawer and for the kind of
  // reward.
  ads->currentAdType = buttonType;
  LogInfo("ADS DEBUG MODE: ", ads->debugMode ? "True" : "False");
  WithVideoSource([this](auto& source) {
    source.rewardedVideoButtonName = object.name;
    source.onAdCanceled.Add(*this, &RewardedVideoButton::HandleOnRewardedCanceled);
    source.onAdRewarded.Add(*this, &RewardedVideoButton::HandleOnRewardedReceived);
  });
  StartRoutine(ShowRewardedVideo());
}

Routine RewardedVideoButton::ShowRewardedVideo() {
  co_await EndOfFrame();
  hasClickedButton = false;
  IAP::ShowVideoOrFake();
}

void RewardedVideoButton::HandleOnRewardedReceived() {
  // The buttons share one event. A listener left on it would bring up this button's popup after
  // another button's video.
  WithVideoSource(
      [this](auto& source) { source.onAdRewarded.Remove(*this, &RewardedVideoButton::HandleOnRewardedReceived); });
  auto canvas = IAP::UICanvasMonetization::Instance();
  if (!canvas) return LogInfo("Start Game from the LoadingScene to get the confirmation popup!");
  // Nothing is unlocked yet: the popup gets the button, and the unlocking itself is in GetReward.
  canvas->RewardedVideoConfirmation(*this);
}

void RewardedVideoButton::HandleOnRewardedCanceled() {
  LogInfo("**************** ON REWARDED VIDEO CANCELED: ", object.name);
  WithVideoSource([this](auto& source) {
    source.onAdCanceled.Remove(*this, &RewardedVideoButton::HandleOnRewardedCanceled);
    // No reward has come, so this listener is still there and must go as well.
    source.onAdRewarded.Remove(*this, &RewardedVideoButton::HandleOnRewardedReceived);
  });
}

void RewardedVideoButton::GetReward() {
  LogInfo("**************** ON REWARDED VIDEO REWARDED: ", object.name);
  if (auto locker = CharacterLocker::Instance(); locker && locker->unlockSound) Core::PlaySound(locker->unlockSound);
  if (IsForADay()) {
    char date[32] = {};
    std::tm now = LocalTimeNow();
    std::strftime(date, sizeof date, unlockDateForm, &now);
    // Written along with the flag below, as IsDueToBeLocked needs both for an item that is lent
    // for a day.
    Preferences::SetText(object.name + "_unlock_date", date);
    LogInfo("SAVE UNLOCK DATE: ", std::string_view(date));
  }
  SetIsUnlocked(true);
  // The unlock is stored before the item is freed and the effect plays.
  Preferences::Save();
  LockItem(false, true);
  if (buttonType == RewardedAdType::Special) {
    TellStage("ResetPlatform");
    TellStage("ShowPlatform");
  }
  auto canvas = IAP::UICanvasMonetization::Instance();
  if (canvas && canvas->confirmationPopup) canvas->confirmationPopup->targetButton = nullptr;
}

// The first component that has the method gets the call, and the others are not asked. A stage
// that is not there is passed over silently; one without the method brings a complaint.
void RewardedVideoButton::TellStage(std::string_view method) {
  auto stage = specialRoomClassComponent.Target();
  if (!stage) return;
  for (auto& part : stage->GetComponents<Behaviour>()) {
    if (Call(*part, method)) return;
  }
  ComplainOnce("its stage has no method ", method);
}

// ---- What is remembered

bool RewardedVideoButton::IsUnlocked() const { return Preferences::GetInt(object.name + "_isUnlocked") != 0; }
// The key is made of the object's name. Two buttons of one name would share their unlock, and a
// renamed one would lose it.
void RewardedVideoButton::SetIsUnlocked(bool isUnlocked) {
  Preferences::SetInt(object.name + "_isUnlocked", isUnlocked);
}

bool RewardedVideoButton::DayHasPassed() const {
  std::tm then{};
  // strptime gives null for text that does not fit the form, and the item then counts as due.
  if (!strptime(Preferences::GetText(object.name + "_unlock_date").c_str(), unlockDateForm, &then)) return true;
  // Taken as UTC, so no time zone or summer time shifts the saved local day.
  timegm(&then);  // works out the day of the year
  // Calendar days are compared, not 24 hours: unlocked at 23:59 on day 59 of the year, an item is
  // due again at 00:01 on day 60.
  return then.tm_yday != LocalTimeNow().tm_yday;
}

// The stored flag stays set when the day is over; the date alone makes such an item due again.
bool RewardedVideoButton::IsDueToBeLocked() const { return !IsUnlocked() || (IsForADay() && DayHasPassed()); }

// ---- On and off

void RewardedVideoButton::LockItem(bool state, bool showParticleEffect) {
  // Looked up anew at each call, since a load can replace the character or the mannequin, or leave
  // them out.
  auto who = characterReference.Target();
  auto parent = parentReference.Target();
  character = who ? who->GetComponent<Extensions::TYECharacterController>() : nullptr;
  mannequin = parent ? parent->GetComponent<Extensions::TYECharacterMannequin>() : nullptr;
  // The effect would go with the room that it has last played in.
  if (auto ps = GetComponent<Extensions::TYEInstantiateParticleSystem>(); ps && ps->particleSys)
    ps->particleSys->transform.SetParent(&transform);
  if (state) return Lock();

  // Must come before the button moves to the locker, because the effect takes its place and its
  // parent from where the button is now.
  if (showParticleEffect) PlayParticleEffect();
  if (auto locker = CharacterLocker::Instance()) transform.SetParent(&locker->transform, false);
  transform.SetLocalPosition({});
  // Gives the grip back just where LockCharacter took it. A second call finds isLocking false and
  // leaves the character alone.
  if (std::exchange(isLocking, false)) SetGrip(true);
}

void RewardedVideoButton::Lock() {
  using enum RewardedAdType;
  if (buttonType == None) return LogInfo("Button Type is set to None");
  if (buttonType == Hearts) return LogInfo("Hearts Rewarded Videos are controlled from AdsManager");
  if (buttonType == Character) return LockCharacter();
  auto parent = parentReference.Target();
  // Without its item the button stays where it is, and gets no new look.
  if (!parent || (buttonType == Mannequin && !mannequin)) return;
  transform.SetParent(&parent->transform, false);
  // Height above the parent: 0.2 for a Basket, 0.9 for a Pet, 0 for the others.
  transform.SetLocalPosition({0, buttonType == Basket ? 0.2f : buttonType == Pet ? 0.9f : 0, 0});
  // Overrides the place set above with that of the shoes, in world coordinates.
  if (buttonType == Mannequin && mannequin->socketData.shoes)
    transform.SetPosition({mannequin->socketData.shoes->WorldPosition(), 0});
  SetButtonState();
  if (buttonType != Special) return;
  TellStage("ResetPlatform");
  LogInfo("LOCK ME: ", object.name);
}

void RewardedVideoButton::LockCharacter() {
  if (!character) return;  // they are in another app
  // Who is only parked there would come back into the room.
  if (!character->OwnedByMenu()) character->ForceAddToMenu(true, false, false);
  // From here on OnLateFrame keeps the grip off, until LockItem(false) clears this.
  isLocking = true;
  SetGrip(false);
  transform.SetParent(&character->transform, false);
  transform.SetLocalPosition({});
  auto body = character->visualData.bodyRenderer;
  // Sideways the button follows the body and in height the shoes; if either is missing, it stays
  // at the character's origin.
  if (auto shoes = character->socketData.shoes; shoes && body)
    transform.SetPosition({body->transform.Position().x, shoes->WorldPositionY(), 0});
  SetButtonCollider();
  SetButtonState();
  LogInfo("LOCK ME: ", object.name);
}

// Who was just loaded gets their outline only when they start.
void RewardedVideoButton::OnLateFrame() {
  // Repeated for as long as the lock holds, so a grip that something else has switched on goes off
  // again.
  if (isLocking) SetGrip(false);
}

void RewardedVideoButton::SetGrip(bool canBePickedUp) {
  auto physics = character ? character->GetComponent<Core::TYPhysics>() : nullptr;
  // Somebody without physics or without a draggable collider is passed over.
  if (auto grip = physics ? physics->DraggableCollider() : nullptr) grip->SetEnabled(canBePickedUp);
}

namespace {
// How a lock fits somebody: its box, and for how many seconds its particles rise.
struct LockFit {
  float offset, height, lifetime;
};
}

static LockFit LockFitOf(const Extensions::TYECharacterController& who) {
  using enum Core::CharacterBodyType;
  if (who.bodyType == Teenager) return {1, 2.6f, 1.3f};
  if (who.bodyType == Child) return {0.8f, 2.2f, 1};
  if (who.bodyType == Baby) return {0.8f, 2, 0.7f};
  // Gender matters for none of the body types above. Here Male gets a box 3.3 high, and anybody
  // else one of 3.2.
  return who.gender == Core::CharacterGender::Male ? LockFit{1.4f, 3.3f, 1.8f} : LockFit{1.3f, 3.2f, 1.6f};
}

void RewardedVideoButton::SetButtonCollider() {
  auto box = GetComponent<BoxCollider>();
  if (!Needs(box, "a BoxCollider")) return;
  LockFit fit = LockFitOf(*character);
  // The horizontal values stay as they were set up; just the vertical ones depend on the body.
  box->SetOffset({box->Offset().x, fit.offset});
  box->SetSize({box->Size().x, fit.height});
}

void RewardedVideoButton::PlayParticleEffect() {
  using enum RewardedAdType;
  auto ps = GetComponent<Extensions::TYEInstantiateParticleSystem>();
  auto effect = ps ? ps->ParticleSystem() : nullptr;
  if (!effect) return;
  bool staysWithItem = hasCustomParticleSystem || buttonType == Character || buttonType == Mannequin;
  // The button still hangs on its item here, so its parent is the item. For the remaining types
  // the effect is left without a parent.
  effect->transform.SetParent(staysWithItem ? transform.ParentPointer() : nullptr);
  // Set after the new parent, as a position in the world.
  effect->transform.SetPosition(transform.Position() + (hasCustomParticleSystem ? customOffset : Vector3{}));
  MinMaxCurve& lifetime = effect->main.startLifetime;
  // Custom settings win over the type. The lifetime then lies between psHeight.x and psHeight.y.
  if (hasCustomParticleSystem) {
    effect->shape.radius = psWidth;
    lifetime = MinMaxCurve(psHeight.x, psHeight.y);
  } else if (buttonType == Character && character) {
    lifetime = LockFitOf(*character).lifetime;
  } else if (buttonType == Mannequin && mannequin) {
    using enum Core::CharacterBodyType;
    auto body = mannequin->bodyType;
    // Gender plays no part for a mannequin: an Adult gets 1.8 seconds, as a male character does.
    lifetime = body == Adult ? 1.8f : body == Teenager ? 1.6f : body == Child ? 1 : 0.7f;
  } else {
    lifetime = buttonType == Basket ? 0.7f : buttonType == Pet ? 0.6f : 0.5f;
  }
  effect->Play();
}

// ---- The locker

void CharacterLocker::OnStarted() {
  instance = *this;
  enableSharing = Core::TYGameManager::Instance()->enableSharing;
  // Without sharing the load events are not listened to; this first round and OnAppFocus do their
  // work.
  if (!enableSharing) return static_cast<void>(StartRoutine(LockSoon()));
  Core::TYSharing& sharing = Core::TYSharing::Instance();
  sharing.onAfterLoad.Add(*this, &CharacterLocker::HandleOnAfterLoad);
  sharing.onBeforeLoad.Add(*this, &CharacterLocker::TakeButtonsOff);  // or they would go with their rooms
}

void CharacterLocker::OnAppFocus(bool focused) {
  // Lost focus takes the buttons off, and regained focus locks again whatever is still due.
  if (!enableSharing) focused ? HandleOnAfterLoad() : TakeButtonsOff();
}

void CharacterLocker::HandleOnAfterLoad() {
  bool canUnlock = AdsManager::Instance() && AdsManager::Instance()->CanEverShowVideo();
  for (auto& button : rewardedVideoButtons) {
    if (!button) continue;
    LogInfo("BUTTON ", button->object.name, ": ", button->IsUnlocked() ? "True" : "False");
    // If no video can ever be had, this passes false and even a due item is free. If one can, an
    // item unlocked for good gets false and one whose day is over gets true.
    button->LockItem(canUnlock && button->IsDueToBeLocked(), false);
  }
}

void CharacterLocker::OnBeforeSave() {
  LogInfo("*** VIDEO BUTTONS ON BEFORE SAVE***");
  // Done before the save goes on, so characters have their grip back and the buttons are out of
  // the rooms by then.
  TakeButtonsOff();
  StartRoutine(LockSoon());  // the game may go on without a load
}

void CharacterLocker::TakeButtonsOff() {
  for (auto& button : rewardedVideoButtons) {
    // Changes nothing in the preferences, so the next round finds the same items due.
    if (button) button->LockItem(false, false);
  }
}

Routine CharacterLocker::LockSoon() {
  co_await NextFrame();
  // With sharing and a load under way nothing is done here, as onAfterLoad will bring
  // HandleOnAfterLoad.
  if (!enableSharing || !Core::TYGameManager::Instance()->IsLoading()) HandleOnAfterLoad();
}

}
