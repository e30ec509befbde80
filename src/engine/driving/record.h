#pragma once
#include <fstream>
#include <functional>
#include <string>
#include <string_view>

#include "engine/engine.h"

namespace Tillory {

// What happened in a driven run, one JSON object a line.
class Record {
 public:
  // An empty path leaves the record closed: nothing is written.
  explicit Record(const std::string& path);

  void Event(int frame, std::string_view object, std::string_view component, std::string_view event);
  void Sound(int frame, std::string_view sound, std::string_view object, float volume);
  void Log(int frame, LogLevel level, std::string_view text);
  void State(int frame, SceneObject& object);
  void State(int frame, Object& manager);  // which stands nowhere
  void Camera(int frame, Vector2 position, float size, std::string_view room);

 private:
  std::ofstream file;
};

// By name, or by the end of its path, "Shelf/Ball"; the first active one if there are several.
SceneObject* FindNamed(std::string_view path);
// Among the active ones, and among the others, those that are preferred come first.
SceneObject* FindNamed(std::string_view path, const std::function<bool(const SceneObject&)>& isPreferred);
// "there is no object Bal; is it "Ball"?", or where the one of that name is.
std::string TellMissing(std::string_view path);

// Calls a method with an argument as a script writes it: nothing, a number, true, false, the name of an object, or a
// text, which stands in quotes where it could be a name.
void CallWithText(Object& owner, std::string_view method, const std::string& argument);

// Sets a member to a value in the form in which the record shows it. Throws an error that says what is wrong.
void SetField(Object& owner, std::string_view field, const std::string& json);

}
