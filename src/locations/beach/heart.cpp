#include "locations/beach/heart.h"

namespace Tillory::Custom {

void TYCHeart::OnCreated() {
  FlyingHeart::OnCreated();
  object.SetDoNotSave(neverSaved);
  SetCollider(false);
}

void TYCHeart::EnableMe() {
  StopAllRoutines();
  transform.SetLocalScale({1, 1, 1});
  SetCollider(true);
}

void TYCHeart::Leave(bool) { Destroy(&object); }

}
