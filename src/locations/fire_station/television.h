/*
 * Three empty subclasses that give the shared clip classes names of their own and change nothing.
 */
#pragma once
#include "extensions/behaviours/pictures/clip_player.h"

// The crew's television.
namespace Tillory::Custom::FireStation {

class TYCFireStationTvButton : public Extensions::ClipButton {};
class TYCFireStationClipPlayer : public Extensions::ClipPlayer {};
class TYCFirestationPlayVideo : public Extensions::ClipStarter {};

}
