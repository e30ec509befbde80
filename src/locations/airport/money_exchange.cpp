/*
 * Runs a booth that hands out coins, takes them back and sells phones from three windows. A tap
 * makes a coin, and coins dropped in the trash socket raise moneyCount, which picks the one window
 * whose number blinks and whose glass can be tapped. That tap spends the coins and opens the
 * glass, and taking a phone shuts it again. SetCount and SetOpen make these changes, so the count,
 * the colliders and the looks stay in step.
 */
#include "locations/airport/money_exchange.h"

#include "core/pool/click_spawner.h"
#include "core/sockets/socket.h"
#include "core/texts/translation.h"
#include "core/touch/clickable.h"
#include "core/touch/tap_block.h"
#include "core/toys/draggable.h"
#include "engine/animation/animator.h"
#include "engine/physics/collider.h"
#include "engine/time/tween.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "extensions/behaviours/sounds/sound_player.h"

namespace Tillory::Custom::Airport {

void TYCAirportMoneyExchange::OnStarted() {
  if (!Needs(moneySpawner->GetComponent<TYClickSpawner>(), "a spawner beside moneySpawner")) return;
  windows = {{{glass1, number1, glassSpawner1, moveToGlass1, moveBackToGlass1},
              {glass2, number2, glassSpawner2, moveToGlass2, moveBackToGlass2},
              {glass3, number3, glassSpawner3, moveToGlass3, moveBackToGlass3}}};
  for (auto& window : windows) {
    window.glass->transform.SetLocalPosition(window.shut);
    // Phones cannot be taken until their window has been paid for and opened.
    window.phones->SetCollider(false);
    window.phones->OnDraggableSpawned.Add(*this, &TYCAirportMoneyExchange::SpawnedPhone);
    auto clickable = window.glass->GetComponent<TYClickableObject>();
    if (Needs(clickable, "a clickable on each glass"))
      clickable->OnPointerDown.Add(*this, &TYCAirportMoneyExchange::GlassClicked);
  }
  // Needs the windows filled in above, since it goes through all three.
  SetCount(0);
  clickToMoney->OnPointerDown.Add(*this, &TYCAirportMoneyExchange::ClickToMoneyClick);
  trashSocket->OnDraggableEnterOverMe.Add(*this, &TYCAirportMoneyExchange::DraggableEntered);
  ShowRates();
  if (scrollingText1 && scrollingText2) StartRoutine(ScrollTheText());
}

// ---- What it shows

void TYCAirportMoneyExchange::ShowRates() {
  // The second number is the least rate, and ten values are possible: eu shows 20 to 29.
  for (auto& [label, least] : {std::pair{eu, 20}, {us, 25}, {gb, 18}, {japan, 60}}) {
    if (label) label->text = std::to_string(Random::Range(least, least + 10));
  }
  std::string translation;
  // Without a translation both copies keep the text they had; the rates are already set.
  if (!TranslationManager::GetDataFromKey(translationKey, translation)) return;
  for (auto& copy : {scrollingText1, scrollingText2}) {
    if (copy) copy->text = "Bright Lane - " + translation;
  }
}

Routine TYCAirportMoneyExchange::ScrollTheText() {
  Ref<WorldText> watched = scrollingText1, next = scrollingText2;
  while (true) {
    for (auto& copy : {watched, next})
      copy->transform.SetLocalPosition(copy->transform.LocalPosition() - Vector3(0.5f * Clock::FrameSeconds(), 0, 0));
    if (watched->transform.LocalPosition().x < xPosToStartSecondScroll) {
      // The other copy jumps to the start and is watched from now on. Without the swap the
      // condition would hold on each frame and pin that copy to tpTo.
      next->transform.SetLocalPosition(tpTo);
      std::swap(watched, next);
    }
    co_await NextFrame();
  }
}

// ---- Coins

void TYCAirportMoneyExchange::ClickToMoneyClick() {
  if (giveMoneySound) giveMoneySound->Play(0);
  StartRoutine(MakeCoin(false));
}

Routine TYCAirportMoneyExchange::MakeCoin(bool isGivenBack) {
  auto button = clickToMoney->EventCollider();
  // No further tap can start a coin until this one is out.
  if (button) SwitchOff(*button);
  std::string_view state = isGivenBack ? "GiveBack" : "Spawn";
  // The coin appears when nine tenths of the animation have played, or as soon as the animator has
  // left that state.
  animator->Play(state, 0);
  while (animator->IsIn(state) && animator->NormalizedTime() < 0.9f) co_await NextFrame();
  giveBack = isGivenBack;
  if (auto& puff = isGivenBack ? poofBack : poofParticle) puff->Play();
  Vector2 place = transform.ToWorld(isGivenBack ? moneyGiveBackHere : moneySpawnHere);
  auto spawner = moneySpawner->GetComponent<TYClickSpawner>();
  // When no coin could be made, the button still comes back on below.
  if (spawner->GeneratePrefab(place)) {
    spawner->SpawnedDraggable()->SetWorldPosition(place);
    spawner->SpawnedDraggable()->BeginDrop();
  }
  if (button) SwitchOn(*button);
}

void TYCAirportMoneyExchange::DraggableEntered(Sender, TYDraggableObject& toy, Vector2) {
  // Read before the toy is destroyed. Other things are swallowed with the same animation and
  // sound, but do not count.
  bool isMoney =
      toy.object.name.find("money") != std::string::npos || toy.object.name.find("Money") != std::string::npos;
  animator->Play("Unspawn", 0);
  if (getMoneyBackSound) getMoneyBackSound->Play(0);
  toy.DestroyMe();
  if (!isMoney) return;
  // Three is the most it holds. A fourth coin leaves the count at 3 and comes back as a new one.
  if (moneyCount < 3) return SetCount(moneyCount + 1);
  StartRoutine(MakeCoin(true));
}

void TYCAirportMoneyExchange::SetCount(int count) {
  moneyCount = count;
  // The old blinking has to end before the colours are reset, or it would light its number again.
  StopRoutine(blinking);
  for (int i = 0; i < 3; ++i) {
    auto& window = windows[static_cast<size_t>(i)];
    // The count selects a single window and does not add up: with 2 the second glass can be tapped
    // and the first cannot. With 0 none can.
    if (auto glass = window.glass->GetComponent<Collider>()) glass->SetEnabled(count == i + 1);
    window.number->color = offColor;
    if (count == i + 1) blinking = StartRoutine(Blink(window.number));
  }
}

Routine TYCAirportMoneyExchange::Blink(Ref<SpriteRenderer> number) {
  // Runs until SetCount stops it or the number is gone.
  while (number) {
    number->color = onColor;
    co_await Seconds(0.5f);
    number->color = offColor;
    co_await Seconds(0.5f);
  }
}

// ---- Phones

void TYCAirportMoneyExchange::GlassClicked(TYClickableObject& glass, Vector2) {
  for (auto& window : windows) {
    // A tap on a glass that is already open is passed over, so the coins are kept.
    if (window.glass != glass.object.Handle<SceneObject>() || window.isOpen) continue;
    // The coins are spent before the glass moves, which also keeps the glass from being tapped
    // again.
    SetCount(0);
    SetOpen(window, true);
  }
}

void TYCAirportMoneyExchange::SpawnedPhone(TYClickSpawner& phones, TYDraggableObject&) {
  for (auto& window : windows) {
    // One payment gives one phone: the window it came from shuts, and the others stay as they are.
    if (window.phones == phones.Handle<TYClickSpawner>()) SetOpen(window, false);
  }
}

void TYCAirportMoneyExchange::SetOpen(Window& window, bool isOpen) {
  window.isOpen = isOpen;
  // The phones' collider changes at once, while the glass is still sliding to its local place.
  window.phones->SetCollider(isOpen);
  Tween::MoveTo(*window.glass, {.value = isOpen ? window.open : window.shut, .islocal = true});
}

}
