#pragma once
#include "engine/engine.h"

namespace Tillory {

// Where the game reports what is visited and pressed. Nothing leaves the device: every event ends here.
class FBAnalytics : public Behaviour {
 public:
  // What the names of events begin with.
  static constexpr std::string_view BUTTON = "btn_";
  static constexpr std::string_view CROSS_PROMO = "cp_";
  static constexpr std::string_view RESET = "btn_reset";
  static constexpr std::string_view PLAY = "btn_play";
  static constexpr std::string_view MENU = "btn_menu";
  static constexpr std::string_view ROOM = "room_";
  static constexpr std::string_view CP_SMALL_BANNER = "btn_cp_small_banner";
  static constexpr std::string_view CP_BIG_BANNER = "btn_cp_big_banner";
  static constexpr std::string_view CP_IN_GAME = "btn_cp_in_game";
  static constexpr std::string_view CP_ICON = "btn_cp_";

  bool isEnabled = false;
  // For tests and scripts: the event's name, its parameter's name, and the value.
  Event<const std::string&, const std::string&, const std::string&> OnEventLogged;

  void Initialize() {}
  void LogNewEvent(std::string_view eventName) { LogNewEvent(eventName, {}, {}); }
  void LogNewEvent(std::string_view eventName, std::string_view parameterName, std::string_view value) {
    OnEventLogged(std::string(eventName), std::string(parameterName), std::string(value));
  }
  // With the seconds that were spent in the room before.
  void LogRoom(std::string_view /*roomName*/, float /*time*/ = 0) {}
  void SetNewUserProperty(std::string_view /*name*/, std::string_view /*property*/) {}
};

class FBMessaging : public Behaviour {
 public:
  std::string topic;

  void Initialize() {}
  void TriggerInitializationComplete() {}
};

// The object that carries both: FBManager::Instance()->Analytics()->LogRoom("Kitchen").
class FBManager : public Behaviour {
 public:
  static Ref<FBManager> Instance() { return instance; }

  Event<bool> OnFirebaseInitializationCmplete;

  Ref<FBAnalytics> Analytics() const { return GetComponent<FBAnalytics>(); }
  Ref<FBMessaging> Messaging() const { return GetComponent<FBMessaging>(); }
  void Initialize() {}

 private:
  void OnCreated() { instance = *this; }

  static inline Ref<FBManager> instance;
};

}
