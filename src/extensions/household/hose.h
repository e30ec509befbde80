#pragma once
#include "core/interactive.h"
#include "core/pool/references.h"
#include "core/sockets/socket_tag.h"
#include "core/touch/sorting.h"
#include "engine/effects/line_renderer.h"
#include "engine/effects/particle_system.h"

namespace Tillory::Extensions {

// A hose that sags from its own object to a toy, and follows wherever that goes. The toy never leaves the room.
class TYEHose : public TYBehaviour {
 public:
  // Both in the hose's own space: as far as cutRadius, and the rest, which is drawn where the end is.
  Ref<LineRenderer> backLine, frontLine;
  float ysin = 0, xcos = 0, ampx = 0, ampy = 0;  // only stored
  float minPoint = 0;                            // it is pulled no lower than this, from its own height
  SpriteLayer layerName = SpriteLayer::S_INTERACTIVE;
  int32_t layerOrder = 0;  // of the back line
  Ref<TYDraggableObject> end;
  float cutRadius = 1;
  float lineWidth = 0.5f;
  bool isFlowing = false;
  Ref<ParticleSystem> particle;  // the jet; no save holds one, so in a saved room its owner sets it

  // Draws it to a place that is measured from its own.
  virtual void MoveRope(Vector2 endpos);
  void MoveRopeEnd(Vector2 endpos, bool isKinematic);  // takes the end to a place in the world
  std::vector<Vector3> Points() const;                 // in the world

  // The jet does what isFlowing says, and is drawn at that order, or at the end's.
  void SetParticle(int order);
  void SetParticle();
  void SetParticle(bool flow);

  // So many points for each control point, along their Bézier curve.
  static std::vector<Vector3> MakeSmoothCurve(const std::vector<Vector2>& points, float smoothness);

 protected:
  // Whoever overrides it calls this one first.
  virtual void OnStarted();

 private:
  void OnLateFrame();
  bool RefusesRoom() { return true; }
  int FrontOrder() const;
  void Draw(const Ref<LineRenderer>& line, std::vector<Vector3> positions, int order);

  std::vector<Vector3> points;
  std::optional<std::pair<Vector2, int>> followed;  // the end's place and order when it was last drawn
};

// What hangs on a hose belongs to its room. A second finger can lead the camera away while it is held, and saved there
// it would be lost to the hose.
void BringBackToHose(TYDraggableObject& toy, const Component& hose);

// A nozzle that sprays while it is held, can be moved within a box, and goes back to its socket.
class TYEFullHose : public TYInteractive {
 public:
  [[needed]] Ref<Transform> maxPoints, minPoints;  // the upper right and the lower left corner
  TYSocketTag hoseSocketTag;
  Ref<ParticleSystem> ps;  // or else the first effect below it: no save holds one
  RComponent hoseSocket;   // anything on the socket's object

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;
  void OnPointerHold(Sender sender, Vector2 position) override;
  void OnPointerUp(Sender sender, Vector2 position) override;
};

// A rolled-up hose. Put on its tap it is gone, and the real one is there.
class TYECircleHose : public TYInteractive {
 public:
  TYSocketTag hoseTapSocket;
  RComponent hose, click [[needed]];  // their objects are switched on, like this one:
  RSceneObject hoseEnd;

 protected:
  void OnOverSocketHold(TYDraggableObject& sender, TYSocket& socket) override;
  void OnOverSocketRecieve(TYDraggableObject& sender, TYSocket& socket) override;
};

}
