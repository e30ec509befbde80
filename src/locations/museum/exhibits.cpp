/*
 * Drives the exhibits that draw, play or erupt. On the cave's wall the hover event only notes the
 * chalk and its place; OnFrame uses that note up, fades one drawing in and an older one out, and
 * stops when no new note has come. The projector and the music run as routines, and the volcano
 * relies on a delayed call to end its cooldown. Saving hides the stick men and ends that cooldown
 * early.
 */
#include "locations/museum/exhibits.h"

#include "core/optional_parts.h"
#include "core/pick.h"
#include "core/sockets/hovering.h"
#include "core/toys/draggable.h"
#include "core/toys/sprites.h"
#include "extensions/behaviours/sockets/data_holder.h"
#include "extensions/behaviours/sounds/room_music.h"

namespace Tillory::Custom {

// ---- The cave's wall

void TYCMuseumCaveDrawing::OnStarted() {
  ps = GetComponentBelow<ParticleSystem>();
  // An empty entry still takes its place in the list, because a chalk finds its drawings by index.
  for (auto& each : pools) pool.push_back(each ? each->GetComponentsBelow<SpriteRenderer>(true) : Drawings());
  if (auto hover = GetComponent<TYHovering>(); Needs(hover, "a region"))
    hover->OnDraggableHoldHover.Add(*this, &TYCMuseumCaveDrawing::OnHoldOverRegion);
}

void TYCMuseumCaveDrawing::OnHoldOverRegion(Sender, TYDraggableObject& draggable, Vector2 position) {
  auto data = draggable.GetComponent<Extensions::TYEDataHolder>();
  if (!data || data->strings != "museum_chalk") return;
  if (data->ints < 0 || data->ints >= std::ssize(pool)) return ComplainOnce("a chalk has no drawings here");
  constexpr Vector2 reach{1.2f, 0.7f};
  Vector2 middle = WorldPosition();
  chalk = draggable;
  chalkIndex = static_cast<size_t>(data->ints);
  // Drawings stay on the wall: with the middle at x = 10, a chalk held at 12 draws at 11.2.
  chalkPos = {Clamp(position.x, middle.x - reach.x, middle.x + reach.x),
              Clamp(position.y, middle.y - reach.y, middle.y + reach.y)};
}

void TYCMuseumCaveDrawing::OnFrame() {
  constexpr size_t ring = 5;
  auto held = std::exchange(chalk, nullptr);  // it is told of again in the next frame
  if (!held) {
    drawing = nullptr;
    audioControl.Stop();
    return;
  }
  const Drawings& drawings = pool[chalkIndex];
  if (!drawing) Begin(drawings);
  // Begin finds nothing while all drawings are shown, so this is tested again; the next frame
  // makes a new attempt.
  if (drawing) {
    float seconds = Clock::FrameSeconds();
    if (auto pictures = held->Sprites())  // which are straight again when it is let go
      pictures->SetLocalRotation(pictures->LocalRotation() +
                                 200 * seconds * static_cast<float>(std::sin(Clock::Now() * 15)));
    // Opacity grows by 1 a second, so a drawing takes about a second before the next one can
    // begin.
    drawing->color.a = std::min(drawing->color.a + seconds, 1.f);
    if (drawing->color.a >= 1) drawing = nullptr;
  }
  // The successor in the ring is the one to fade, after index 4 the one at 0. That frees a drawing
  // for Begin to use again.
  size_t next = (poolIndex + 1) % ring;
  if (next < drawings.size() && drawings[next]->IsEnabled()) StartRoutine(UnDraw(drawings[next]));
}

void TYCMuseumCaveDrawing::Begin(const Drawings& drawings) {
  auto hidden = std::ranges::find_if(drawings, [](auto& each) { return !each->IsEnabled(); });
  if (hidden == drawings.end()) return;
  drawing = *hidden;
  poolIndex = static_cast<size_t>(hidden - drawings.begin());
  // The colour is cleared before the renderer is switched on, so the old opacity is not seen at
  // the new place.
  drawing->color = {1, 1, 1, 0};
  drawing->SetEnabled(true);
  drawing->transform.SetPosition({chalkPos, 0});
  if (ps) {
    ps->transform.SetPosition({chalkPos, 0});
    ps->Play();
  }
  if (chalkIndex < audioo.size()) audioControl.Play(audioo[chalkIndex]);
}

// One runs for each frame in which a chalk is there: the longer it draws, the faster this one fades.
Routine TYCMuseumCaveDrawing::UnDraw(Ref<SpriteRenderer> stamp) {
  while (stamp && stamp->color.a > 0) {
    // One routine alone needs 1.25 seconds for a full drawing; two at once need about half of
    // that.
    stamp->color.a -= 0.8f * Clock::FrameSeconds();
    co_await NextFrame();
  }
  // Switching it off is what marks the drawing as free for Begin.
  if (stamp) stamp->SetEnabled(false);
}

// ---- The stick men

bool TYCMuseumDrawStickmans::IsEnabledAll() const {
  return std::ranges::all_of(drawings, [](auto& drawing) { return drawing && drawing->IsEnabled(); });
}

void TYCMuseumDrawStickmans::OnPointerDown(Sender, Vector2) {
  // With a single drawing, the search below could not end once that one had been drawn.
  if (drawings.size() < 2) return ComplainOnce("it needs two drawings");
  if (IsEnabledAll()) return;
  PlaySound(clickSound);
  // Only the last place is ruled out, so a press may land on an earlier drawing that is already
  // visible.
  int drawn = lastRandNum;
  while (drawn == lastRandNum) drawn = PickPlace(drawings);
  lastRandNum = drawn;
  if (auto& drawing = drawings[static_cast<size_t>(drawn)]) drawing->SetEnabled(true);
}

void TYCMuseumDrawStickmans::OnBeforeSave() {
  for (auto& drawing : drawings) {
    if (drawing) drawing->SetEnabled(false);
  }
}

// ---- The projector

void TYCMuseumProjector::OnPointerDown(Sender, Vector2) {
  isPlaying = !isPlaying;
  Show();
}

void TYCMuseumProjector::Show() {
  StopAllRoutines();
  // A routine that was stopped during its wait leaves its slide on, so all are hidden before the
  // new state is shown.
  for (int i = 0; i < animationTransform->ChildCount(); ++i) animationTransform->Child(i).object.SetActive(false);
  defaultTransform->object.SetActive(!isPlaying);
  if (isPlaying) StartRoutine(StartAnimation());
}

Routine TYCMuseumProjector::StartAnimation() {
  if (!Needs(animSpeed, "animSpeed")) co_return;
  // The condition at the end also asks for slides: without them, a looping run would never come to
  // a wait.
  do {
    for (int i = 0; i < animationTransform->ChildCount(); ++i) {
      // The handle is held through the wait, so the slide that was shown is the one hidden, even
      // if the children have changed places.
      auto slide = animationTransform->Child(i).object.Handle<SceneObject>();
      slide->SetActive(true);
      co_await Seconds(animSpeed);
      ShowThing(slide, false);
    }
  } while (loop && animationTransform->ChildCount() > 0);
}

// ---- The music

void TYCMuseumPlaySwitchingMusic::OnPointerDown(Sender, Vector2) {
  PlaySound(clickSound, {.is3D = true, .target = transform});
  // While the music plays, a press only clicks, which keeps it to one ShowNotes routine at a time.
  if (ac.IsPlaying()) return;
  ac.Play();
  StartRoutine(ShowNotes());
}

Routine TYCMuseumPlaySwitchingMusic::ShowNotes() {
  auto notes = GetComponentBelow<ParticleSystem>();
  PlayOrStop(notes, true);
  // The two calls form a pair around the wait; the second comes once the sound has ended by itself
  // or been stopped.
  PlaysMusic(*this, true);
  while (ac.IsPlaying()) co_await NextFrame();
  PlaysMusic(*this, false);
  PlayOrStop(notes, false);
}

// ---- The volcano

void TYCMuseumVolcano::OnStarted() {
  ac.SetVolume(loopVolume);
  ac.Play();
}

void TYCMuseumVolcano::OnPointerDown(Sender, Vector2) {
  auto effect = Effect();
  if (!Needs(effect, "an effect")) return;
  effect->Play();
  // The collider stays off until ResetBox, so no press can start a second eruption during the
  // cooldown.
  SetCollider(false);
  isOnCooldown = true;
  PlaySound(volcanoExplosionSound, {.volume = explosionVolume, .is3D = true, .target = transform});
  // The call is made by name, so the text has to match the method's name, here and where it is
  // cancelled.
  CallLater("ResetBox", cooldownTime);
}

void TYCMuseumVolcano::ResetBox() {
  isOnCooldown = false;
  SetCollider(true);
}

void TYCMuseumVolcano::OnBeforeSave() {
  // The pending call is dropped because ResetBox runs right here, so the volcano is saved ready
  // for a press.
  CancelCalls("ResetBox");
  if (auto effect = Effect()) {
    effect->Stop();
    effect->Clear();
  }
  ResetBox();
}

}
