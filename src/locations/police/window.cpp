/*
 * Foams and wipes a window region, depending on the name of the tool dragged over it. The region
 * starts or ends its own foam, then hands the tool to the sound object above it, which plays until
 * that tool is let go.
 */
#include "locations/police/window.h"

#include "core/listen_once.h"
#include "core/sockets/hovering.h"
#include "core/toys/draggable.h"
#include "engine/machines/state_machine.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"

namespace Tillory::Custom::Police {

static constexpr float wipedSeconds = 1.5f;  // by then all foam is gone

static bool IsSponge(const TYDraggableObject& tool) { return tool.object.name == "2_cleaningtools_sponge"; }
static bool IsSqueegee(const TYDraggableObject& tool) { return tool.object.name == "0_cleaningTools_Squeegee"; }

void TYCPoliceBubblesSound::PlayFor(TYDraggableObject& tool) {
  ListenOnce(tool.OnPointerUp, *this, &TYCPoliceBubblesSound::StopSound);
  SoundOf(tool).KeepPlaying();
}

// Whatever is not the sponge gets the squeegee's sound; DragOverHover passes on just these two
// tools.
OwnSound& TYCPoliceBubblesSound::SoundOf(const TYDraggableObject& tool) { return IsSponge(tool) ? ac : ac2; }

void TYCPoliceBubbles2::OnStarted() {
  auto hover = GetComponent<TYHovering>();
  if (!Needs(hover, "its region") || !Needs(Fill(ps), "its foam")) return;
  FillFromParent(bubblesSound);
  hover->OnDragOverRegion.Add(*this, &TYCPoliceBubbles2::DragOverHover);
}

void TYCPoliceBubbles2::DragOverHover(Sender, TYDraggableObject& tool, Vector2 finger) {
  if (IsSponge(tool) && fsm->GetBool("isUsable")) {
    ps->Play();
  } else if (IsSqueegee(tool)) {
    Wipe();
  } else {
    return;
  }
  // The exchange stores the new place and returns the old one. Only x counts: from (3, 1) to (3,
  // 5) there is no sound.
  bool hasMoved = finger.x != std::exchange(dragPos, finger).x;
  if (hasMoved && bubblesSound) bubblesSound->PlayFor(tool);
}

void TYCPoliceBubbles2::Wipe() {
  auto foam = ps->ParticleSystem();
  // Foam that has been stopped is left alone, so further strokes do not shorten its bubbles again.
  if (!foam || !foam->IsPlaying()) return;
  foam->Stop();
  auto bubbles = foam->Particles();
  // A bubble of age 1 with lifetime 5 and a share of 0.5 ends at 1.75; one due to end at 1.2 keeps
  // its time, as the minimum never prolongs a life.
  for (auto& each : bubbles) each.lifetime = std::min(each.lifetime, each.age + wipedSeconds * Random::Share());
  foam->SetParticles(std::move(bubbles));
}

}
