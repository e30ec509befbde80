/*
 * Lets sockets choose their parts by name and makes a robot react to what is put in.
 * TYCSchoolRobotParts belongs to one socket, filters what it takes and plays the sounds;
 * TYCSchoolRobotMechanism listens to the sockets of head and hands and starts pictures, poses and
 * effects. What a receipt starts, the removal from the same socket ends, so the two handlers of a
 * socket have to be changed together.
 */
#include "locations/school/robot.h"

#include "core/lower_case.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "extensions/behaviours/pictures/object_animation.h"

namespace Tillory::Custom {

// ---- A socket

void TYCSchoolRobotParts::OnStarted() {
  if (Needs(Socket(), "its socket"))
    Socket()->draggableIgnoreInterogations.Add(*this, &TYCSchoolRobotParts::DraggableInterogation);
}

bool TYCSchoolRobotParts::DraggableInterogation(TYDraggableObject& tyo, Vector2) {
  // True makes the socket ignore the thing, hence the negation: a name with one of the accepted
  // words gives false.
  return !HasWord(tyo.object.name, accepts);
}

void TYCSchoolRobotParts::OnReceivedObject(TYSocket& sock, TYDraggableObject& part) {
  if (!mount) return;
  if (sock.IsPlayingSoundThisReceive()) mountContr.Play();  // after a restart it sat there already
  auto identifier = part.Identifier();
  for (auto& known : parts) {
    // Unlike the mounting sound, this one also starts after a restart, as it goes on for as long
    // as the part sits here.
    if (known.part == identifier && known.reactionSound) reactionController.Play(known.reactionSound);
  }
}

// ---- The body

static void StartPictures(TYDraggableObject& part) {
  if (auto pictures = part.GetComponentBelow<TYEObjectAnimation>()) pictures->PlayTheAnimation();
}

static void StopPictures(TYDraggableObject& part) { Rewind(part.GetComponentBelow<TYEObjectAnimation>(true)); }

void TYCSchoolRobotMechanism::OnStarted() {
  if (headSocket) {
    headSocket->OnReceivedObject.Add(*this, &TYCSchoolRobotMechanism::HeadSocket_OnReceivedObject);
    headSocket->OnRemovedObject.Add(*this, &TYCSchoolRobotMechanism::HeadSocket_OnRemovedObject);
  }
  if (leftHandSocket) {
    leftHandSocket->OnReceivedObject.Add(*this, &TYCSchoolRobotMechanism::LeftHandSocket_OnReceivedObject);
    // Both hands share the handler for removal, since what it undoes is the same on either side;
    // only the lists of poses differ.
    leftHandSocket->OnRemovedObject.Add(*this, &TYCSchoolRobotMechanism::HandSocket_OnRemovedObject);
  }
  if (rightHandSocket) {
    rightHandSocket->OnReceivedObject.Add(*this, &TYCSchoolRobotMechanism::RightHandSocket_OnReceivedObject);
    rightHandSocket->OnRemovedObject.Add(*this, &TYCSchoolRobotMechanism::HandSocket_OnRemovedObject);
  }
}

static bool LightsTheRobot(const TYDraggableObject& head) {
  return head.object.name.find("171_others") != std::string::npos;
}

void TYCSchoolRobotMechanism::HeadSocket_OnReceivedObject(Sender, TYDraggableObject& head) {
  // This head works the robot's own effect instead of pictures of its own; all other heads do the
  // opposite.
  if (!LightsTheRobot(head)) return StartPictures(head);
  if (headParticle) headParticle->Play();
}

void TYCSchoolRobotMechanism::HeadSocket_OnRemovedObject(Sender, TYDraggableObject& head) {
  if (!LightsTheRobot(head)) return StopPictures(head);
  if (headParticle) headParticle->Stop();
}

void TYCSchoolRobotMechanism::Pose(TYDraggableObject& hand, const std::vector<HandAndRotation>& poses) {
  auto identifier = hand.Identifier();
  auto pose = std::ranges::find_if(poses, [&](auto& pose) { return pose.hand == identifier; });
  // The first pose for this hand counts. A hand without one stays as the socket has placed it.
  if (pose == poses.end()) return;
  // The scale is only touched for a mirrored hand, which relies on the removal to set it back to
  // 1.
  if (pose->flip) hand.transform.SetLocalScale({-1, 1, 1});
  hand.SetLocalRotation(pose->rotation);
  hand.SetLocalPosition(pose->positionInSocket);
  if (pose->anim) StartPictures(hand);
  auto effect = pose->partsys ? hand.GetComponentBelow<TYEInstantiateParticleSystem>() : nullptr;
  if (effect) effect->Play();
}

void TYCSchoolRobotMechanism::HandSocket_OnRemovedObject(Sender, TYDraggableObject& hand) {
  // No pose is looked up here: scale 1 and rotation 0 suit every hand, also one that was never
  // turned or mirrored.
  hand.transform.SetLocalScale({1, 1, 1});
  hand.SetLocalRotation(0);
  StopPictures(hand);
  if (auto effect = hand.GetComponentBelow<TYEInstantiateParticleSystem>(true)) effect->Stop();
}

}
