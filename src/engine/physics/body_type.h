#pragma once

namespace Tillory {

// Dynamic bodies obey forces, kinematic ones move only by their own velocity or their transform, static ones stand.
enum class BodyType { Dynamic, Kinematic, Static };

}
