/*
 * A lever and a lightning spell both free characters through EndSpells(), which passes over
 * references without a TYEPotion. The spell also has up to three spawners make new items.
 * TYCCinemaPotionFix listens to a clickable lever and makes one item per press.
 */
#include "locations/cinema/potion_stage.h"

#include "core/pool/click_spawner.h"
#include "core/touch/clickable.h"
#include "core/toys/draggable.h"
#include "extensions/characters/props/potion.h"

namespace Tillory::Custom::Cinema {

static void EndSpells(std::initializer_list<const RComponent*> potions) {
  for (auto* potion : potions) {
    if (auto spell = potion->GetTarget<Extensions::TYEPotion>()) spell->FixReEnableCharacter();
  }
}

void TYCCinemaPullTheLever::OnPointerDown(Sender, Vector2) {
  constexpr float openSeconds = 2, restSeconds = 3;
  if (rest.IsOn()) return;
  rest.For(restSeconds);
  EndSpells({&potion1, &potion2, &potion3});
  isDown = !isDown;
  if (auto anim = GetComponent<Animator>()) anim->Play(isDown ? "Open" : "Close");
  curtains->Play("Open");
  // The curtain shuts after 2 seconds and the lever rests for 3, so a new pull finds no closing
  // still pending.
  CallLater("CloseAnim", openSeconds);
}

void TYCCinemaLightningSpell::OnPointerDown(Sender, Vector2) {
  EndSpells({&potion1, &potion2, &potion3});
  for (auto* spawner : {&spawner1, &spawner2, &spawner3}) {
    if (auto potions = spawner->GetTarget<TYClickSpawner>()) potions->GenerateNewItem();
  }
}

Routine TYCCinemaPotionFix::OnStarted() {
  co_await EndOfStart();
  auto lever = leverClickable.GetTarget<TYClickableObject>();
  if (!Needs(Fill(spawner), "a spawner") || !Needs(lever, "leverClickable")) co_return;
  lever->OnPointerDown.Add(*this, &TYCCinemaPotionFix::HandleLever);
  // The first potion comes without a pull.
  HandleLever();
}

void TYCCinemaPotionFix::HandleLever() {
  spawner->GenerateNewItem();
  if (auto potion = GetComponentBelow<TYDraggableObject>(true)) potion->SetEnabled(true);
}

}
