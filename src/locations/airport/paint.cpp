/*
 * Runs a console whose buttons switch between panels, two of which let the player choose a paint
 * or a sticker from a strip. The lists of choices come from the savers, which hand them on through
 * SetIndices whenever one is unlocked. The arrows change the choice, and the green button applies
 * it: paint goes into the gun in the socket, while a sticker's number goes into the plane's skin,
 * from which the big plane and the tower's plane are then set. Loading goes the same way, so
 * AfterLoad can run at the start and again after a load.
 */
#include "locations/airport/paint.h"

#include "core/listen_once.h"
#include "core/motions.h"
#include "core/reports/logging.h"
#include "core/sockets/socket.h"
#include "core/touch/clickable.h"
#include "core/touch/tap_block.h"
#include "core/toys/draggable.h"
#include "core/toys/sprites.h"
#include "engine/machines/state_machine.h"
#include "engine/physics/collider.h"
#include "extensions/behaviours/pictures/object_animation.h"
#include "extensions/behaviours/taps/click_object_animation.h"
#include "locations/airport/tower_screen.h"
#include "save/sharing.h"

namespace Tillory::Custom::Airport {

static void ParkChoice(Transform& choice) { choice.SetPosition({0, -100, 0}); }

// ---- ChoiceStrip

void ChoiceStrip::OnStarted() {
  leftArrow->OnPointerDown.Add(*this, &ChoiceStrip::ClickedLeft);
  rightArrow->OnPointerDown.Add(*this, &ChoiceStrip::ClickedRight);
  greenButton->OnPointerDown.Add(*this, &ChoiceStrip::ClickedGreen);
  ListenOnce(TYSharing::Instance().onAfterLoad, *this, &ChoiceStrip::AfterLoad);
  AfterLoad();
}

// It runs twice when a load follows the start, so it parks all choices first and lets Render fetch
// those that have a slot.
void ChoiceStrip::AfterLoad() {
  unlockables = rUnlockables.GetTarget<Transform>();
  if (!Needs(unlockables, "what holds its choices")) return;
  for (Transform* choice : unlockables->Children()) ParkChoice(*choice);
  Render();
  ShowChoice();
}

void ChoiceStrip::SetIndices(const std::vector<int32_t>& indices) {
  Indices() = indices;
  // A saver may call before AfterLoad has found the holder, and without it Render would place no
  // choice.
  if (!unlockables) unlockables = rUnlockables.GetTarget<Transform>();
  Render();
}

// Wraps round once, so index must lie between -count and 2 * count - 1. With 7 choices, -1 becomes
// 6 and 8 becomes 1.
int ChoiceStrip::SafeIndex(int index) {
  int count = static_cast<int>(Indices().size());
  return index < 0 ? index + count : index >= count ? index - count : index;
}

int ChoiceStrip::Shown() { return static_cast<int>(std::min({Indices().size(), Places().size(), size_t{slots}})); }

int ChoiceStrip::ChosenNumber() { return Indices().empty() ? -1 : Indices()[static_cast<size_t>(RewardIndex())]; }

// Goes from a place on the list to a number, and from that to a child of the holder. Null comes
// back for an empty list, a missing holder or a number that has no child, so callers must check.
Ref<Transform> ChoiceStrip::Choice(int index) {
  if (!unlockables || index < 0 || index >= std::ssize(Indices())) return nullptr;
  int number = Indices()[static_cast<size_t>(index)];
  return number >= 0 && number < unlockables->ChildCount() ? Ref<Transform>(unlockables->Child(number)) : nullptr;
}

// Moves choices into their slots but parks none: whoever shifts the strip has to park what drops
// out of it. An empty list leaves the frame where it is.
void ChoiceStrip::Render() {
  for (int slot = 0; slot < Shown(); ++slot) {
    Vector3 place = Places()[static_cast<size_t>(slot)]->transform.Position();
    if (auto choice = Choice(SafeIndex(first + slot))) choice->SetPosition(place);
    if (slot == selectPos) selector->SetPosition(place);
  }
}

void ChoiceStrip::Populate(int dir) {
  // The buttons rest for a moment, so that a hasty second tap doesn't count.
  for (auto& button : {leftArrow, rightArrow, greenButton}) {
    if (auto collider = button->EventCollider()) SwitchOffFor(*collider, 0.2f);
  }
  // The frame moves while it has a slot to go to; after that the strip moves under it, if there
  // are enough choices to fill all slots. With fewer, a step past the end changes nothing.
  int count = static_cast<int>(Indices().size()), wanted = selectPos + dir;
  if (wanted >= 0 && wanted < Shown()) {
    selectPos = wanted;
  } else if (count >= slots) {
    // Either end may drop out, so both are parked, and Render brings back the one that stays. With
    // 7 choices and first at 0, a step to the left parks 0 and 4 and makes first -1; the slots
    // then show 6, 0, 1, 2, 3, and 4 stays parked.
    for (int edge : {first, first + slots - 1}) {
      if (auto choice = Choice(SafeIndex(edge))) ParkChoice(*choice);
    }
    // The remainder keeps its sign, so first lies between -(count - 1) and count - 1, which
    // SafeIndex can still wrap after a slot is added.
    first = (first + dir) % count;
  }
  Render();
  ShowChoice();
}

// ---- TYCAirportPaintSelector

void TYCAirportPaintSelector::AfterLoad() {
  ChoiceStrip::AfterLoad();
  mixingAnim->SetActive(mixing);
  if (auto skin = TYCAirportPlaneSkinSaver::Instance()) {
    for (auto& part : {rBigPlane, rBigPlaneMask}) {
      if (auto picture = part.GetTarget<SpriteRenderer>()) picture->color = skin->paintColor;
    }
    TYCAirportControlRoomPlaneManager::SetColor(skin->paintColor);
  }
  auto gun = Gun();
  auto blob = gun ? Blob(*gun) : nullptr;  // the game was left while it was being filled
  // Any size above zero means that pouring had begun, so the blob is made full; an empty gun stays
  // empty.
  if (blob && blob->transform.LocalScale().x > 0) blob->transform.SetLocalScale({1, 1, 1});
}

// White stands for no colour: for an empty list, a choice that is switched off or one without a
// picture.
Color TYCAirportPaintSelector::ChosenColor() {
  auto choice = Chosen();
  auto picture = choice && choice->object.IsActiveSelf() ? choice->GetComponent<SpriteRenderer>() : nullptr;
  return picture ? picture->color : Color{1, 1, 1, 1};
}

void TYCAirportPaintSelector::ShowChoice() { miniPlane->color = ChosenColor(); }

Ref<TYDraggableObject> TYCAirportPaintSelector::Gun() const {
  auto socket = rGunSocket.GetTarget<TYSocket>();
  return socket ? socket->FirstToy() : nullptr;
}

// The blob is the third child of the gun's first child. A gun built otherwise gives null and is
// simply not filled.
Ref<SpriteRenderer> TYCAirportPaintSelector::Blob(TYDraggableObject& gun) {
  if (gun.transform.ChildCount() == 0 || gun.transform.Child(0).ChildCount() < 3) return nullptr;
  return gun.transform.Child(0).Child(2).GetComponent<SpriteRenderer>();
}

void TYCAirportPaintSelector::ClickedGreen() {
  auto gun = Gun();
  if (!gun || mixing) return;
  TYCDebugLogDisplayer::OwnPrinter("Paint machine activated");
  StartRoutine(Mix(gun));
}

Routine TYCAirportPaintSelector::Mix(Ref<TYDraggableObject> gun) {
  mixing = true;
  // The colour is taken once, so moving the frame while the machine mixes doesn't change what is
  // poured.
  Color paintColor = ChosenColor();
  Ref<Collider> grip = gun->GetComponent<Collider>(), button = greenButton->EventCollider();
  std::vector<Ref<Collider>> topButtons = topButtonColliders;
  // The button of the open panel is off already. It is left out here, or else the end of the
  // mixing would switch it on.
  std::erase_if(topButtons, [](auto& collider) { return !collider || !collider->IsEnabled(); });
  for (auto& collider : topButtons) SwitchOff(*collider);
  if (grip) SwitchOff(*grip);
  if (button) SwitchOff(*button);

  mixingAnim->SetActive(true);
  for (Transform* swirl : mixingAnim->transform.Children()) {
    if (auto picture = swirl->GetComponent<SpriteRenderer>()) picture->color = paintColor;
  }
  auto animation = mixingAnim->GetComponent<Extensions::TYEObjectAnimation>();
  if (animation) animation->PlayTheAnimation();
  co_await Seconds(2);
  if (animation) animation->StopAnimation();
  mixerBase->color = paintColor;
  mixingAnim->SetActive(false);
  for (auto& collider : topButtons) {
    if (collider) SwitchOn(*collider);
  }

  // The gun may have gone during the wait, so it is looked up again. Without a blob the pouring is
  // skipped, but what follows must still run, or the button would stay off and mixing stay true.
  if (auto blob = gun ? Blob(*gun) : nullptr) {
    aud.Play();
    blob->color = paintColor;
    if (auto machine = gun->GetComponent<StateMachine>()) machine->Send("Filled");
    Tween::ShakeRotation(gun->transform.Child(0).object, {.z = 8, .time = 2});
    co_await ScaleTo(blob, {1, 1}, 2, Ease::easeOutExpo);
  }
  if (grip) SwitchOn(*grip);
  if (button) SwitchOn(*button);
  mixing = false;
}

// ---- TYCAirportStickerChanger

void TYCAirportStickerChanger::AfterLoad() {
  ChoiceStrip::AfterLoad();
  LoadStickersOnPlanes();
}

void TYCAirportStickerChanger::ShowChoice() {
  int number = 0;
  // Children are matched by their position to the chosen number. An empty list gives -1, which
  // hides them all.
  for (Transform* sticker : stickersOnPlane->transform.Children())
    sticker->object.SetActive(number++ == ChosenNumber());
}

void TYCAirportStickerChanger::LoadStickersOnPlanes() {
  auto skin = TYCAirportPlaneSkinSaver::Instance();
  if (!skin) return;
  int number = 0;
  for (Transform* sticker : rStickersOnBigPlane.Target()->transform.Children()) {
    // The first child stands for no sticker: it is kept hidden and isn't posed. The others get
    // their final pose, which also tidies up after an animation that was cut short.
    sticker->object.SetActive(number > 0 && number == skin->stickerIndex);
    if (number++ > 0) Pose(*sticker, 1);
  }
  auto tower = TYCAirportControlRoomPlaneManager::Instance();
  if (!tower) return;
  // The old sticker goes first, so that an index of 0, or one beyond the children, leaves the
  // tower's plane bare.
  tower->RemoveSticker();
  if (skin->stickerIndex > 0 && skin->stickerIndex < number) tower->SetSticker(skin->stickerIndex);
}

void TYCAirportStickerChanger::ClickedGreen() {
  TYCDebugLogDisplayer::OwnPrinter("Sticker changer activated");
  auto skin = TYCAirportPlaneSkinSaver::Instance();
  auto choice = Chosen();
  if (!skin || !choice || skin->stickerIndex == ChosenNumber()) return;
  skin->stickerIndex = choice->object.IsActiveSelf() ? ChosenNumber() : 0;
  // This shows the new sticker at its final place; the routine started below then flies it in from
  // the start of the curves.
  LoadStickersOnPlanes();
  StopRoutine(changing);
  auto& stickers = rStickersOnBigPlane.Target()->transform;
  if (skin->stickerIndex > 0 && skin->stickerIndex < stickers.ChildCount())
    changing = StartRoutine(ChangeSticker(stickers.Child(skin->stickerIndex)));
}

Routine TYCAirportStickerChanger::ChangeSticker(Ref<Transform> sticker) {
  aud.Play();
  co_await Over(sticker, animDuration, [&](float share) { Pose(*sticker, share); });
}

// A share of 0 is the start and 1 the end. At 0 the sticker is at (0.6, 0.5), turned by -70
// degrees and a fifth of its size; at 1 it is upright, full-sized and in the middle.
void TYCAirportStickerChanger::Pose(Transform& sticker, float share) const {
  float size = curveScale.At(share);
  sticker.SetLocalPosition({curvePosX.At(share), curvePosY.At(share), 0});
  sticker.SetLocalAngle(curveRot.At(share));
  sticker.SetLocalScale({size, size, size});
}

// ---- What is open

void UnlockedChoices::Unlock(int index) {
  // Without this check a choice that is unlocked twice would take up two slots of the strip.
  if (IsUnlocked(index)) return;
  unlockedIndices.push_back(index);
  UpdateIndices();
}

void UnlockedChoices::UpdateIndices() {
  if (auto strip = Strip()) strip->SetIndices(unlockedIndices);
}

Ref<ChoiceStrip> TYCAirportPaintUnlockableSaver::Strip() {
  // The strip is looked up at its first use and then kept. While it can't be found, UpdateIndices
  // does nothing, but the unlocked number is already on the list.
  if (!paint) paint = rPaint.GetTarget<TYCAirportPaintSelector>();
  return paint;
}

Ref<ChoiceStrip> TYCAirportStickerUnlockableSaver::Strip() {
  if (!sticker) sticker = rSticker.GetTarget<TYCAirportStickerChanger>();
  return sticker;
}

// ---- TYCAirportPainMachine

void TYCAirportPainMachine::OnStarted() {
  for (auto& [button, handler] : {std::pair{topButtonCar, &TYCAirportPainMachine::ClickedCar},
                                  {topButtonPaint, &TYCAirportPainMachine::ClickedPaint},
                                  {topButtonSticker, &TYCAirportPainMachine::ClickedSticker}}) {
    auto clickable = button->GetComponent<TYClickableObject>();
    if (Needs(clickable, "a clickable on each of its buttons")) clickable->OnPointerDown.Add(*this, handler);
  }
  Open(topButtonCar);
}

void TYCAirportPainMachine::Open(const Button& pressed) {
  for (auto& button : {topButtonCar, topButtonPaint, topButtonSticker}) {
    bool isDown = button == pressed;
    button->StopAnimation();
    button->index = isDown;
    button->inverse = isDown;
    button->LoadedStaticData();
    // The button of the open panel can't be tapped again until another one is pressed; Mix relies
    // on finding it off.
    SwitchOnOrOff(button->GetComponent<Collider>(), !isDown);
  }
  bool paints = pressed == topButtonPaint, sticks = pressed == topButtonSticker;
  // The last three parts serve both panels, so they are hidden just for the car.
  for (auto& [part, isShown] : {std::pair{carChanger.Target(), !paints && !sticks},
                                {paintChanger.Target(), paints},
                                {paintUnlockables.Target(), paints},
                                {stickerChanger.Target(), sticks},
                                {stickerUnlockables.Target(), sticks},
                                {onScreenPlane, paints || sticks},
                                {psGreenBtn, paints || sticks},
                                {onScreenStickers, paints || sticks}}) {
    part->SetActive(isShown);
  }
  if (paints) paintChangerScript->RenderColors();
  if (sticks) stickerChangerScript->RenderStickers();
}

// ---- TYCAirportForwardPlanePimps

void TYCAirportForwardPlanePimps::OnStarted() {
  stickerGos.clear();
  // The list has to be filled before OnLoad, which pairs the saved flags with these children by
  // position.
  for (Transform* sticker : rPaintablePlane.Target()->transform.Children()) stickerGos.push_back(sticker->object);
  ListenOnce(TYSharing::Instance().onAfterLoad, *this, &TYCAirportForwardPlanePimps::OnLoad);
  OnLoad();
}

void TYCAirportForwardPlanePimps::OnBeforeSave() {
  if (auto picture = rPaintablePlane.Target() ? rPaintablePlane.Target()->GetComponent<SpriteRenderer>() : nullptr)
    planeColor = picture->color;
  // The flags are built anew in the order of stickerGos, so they are as many as the plane's
  // children.
  stickers.clear();
  for (auto& sticker : stickerGos) stickers.push_back(sticker && sticker->IsActiveSelf());
}

void TYCAirportForwardPlanePimps::OnLoad() {
  if (stickers.empty()) return;  // it was never saved
  if (auto picture = rPaintablePlane.Target()->GetComponent<SpriteRenderer>()) picture->color = planeColor;
  // If the plane now has more or fewer stickers than were saved, the surplus on either side is
  // left alone.
  for (size_t i = 0; i < std::min(stickers.size(), stickerGos.size()); ++i) {
    if (stickerGos[i]) stickerGos[i]->SetActive(stickers[i]);
  }
}

}
