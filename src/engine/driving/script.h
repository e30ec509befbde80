#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/math.h"

namespace Tillory {

struct ScriptCommand {
  enum class Kind {
    Down,
    Move,
    Up,
    Back,
    Pause,
    Resume,
    Watch,
    Call,
    Set,
    State,
    Camera,
    Picture,
    Quit,
    Go,
    Tap,
    Carry,
    Hold,
    Panorama
  };

  Kind kind;
  int line = 0;
  int frame = 0;
  int finger = 0;
  Vector2 position;       // pixels from the lower left corner; Carry, Hold: a place in the world
  std::string object;     // a name, a path, or * for all
  std::string component;  // Set
  std::string member;     // Set: the field; Call: the method
  std::string value;      // Set: JSON; Call: the argument or nothing; Picture, Panorama: the file
  std::string target;     // Carry, Hold: a name or a path; none for a place
  int stayFrames = 0;     // Hold
};

// Plays the game from a text file, one command a line:
//
//   0 watch Ball               # record every event of the object's components
//   from started               # from here on frames count from the game's start, not from the scene's
//   30 down 0 827 153          # finger 0 touches in frame 30
//   31 move 0 830 153
//   36 up 0
//   40 key back
//   50 pause
//   60 resume
//   61 call Ball DestroyMe     # with an argument if need be
//   62 set Ball TYDraggableObject tapDelay 0.5
//   63 state Ball              # or * for every object
//   64 camera
//   65 picture shot.png
//   66 panorama room.png       # the whole room
//   70 go Kitchen              # a room, or an object
//   71 tap Lamp                # a free finger, where a touch finds it
//   80 carry Ball Peg          # or to a place: carry Ball 3 2; it lets go after 30 frames
//   120 hold Spoon Mother 60   # and stays there for so many frames more
//   220 quit
//
// A line without a number belongs to the frame of the line before. Names with spaces stand in quotes.
class Script {
 public:
  // Both throw an error that names the line if they can't read one.
  static Script Load(const std::string& path);
  static Script Parse(std::string_view text, const std::string& name);

  // The next command that is due: frames count from the first one of the scene; started is -1 until the game has.
  const ScriptCommand* Next(int frame, int started);
  bool IsOver() const { return next == commands.size() && nextFromStarted == commandsFromStarted.size(); }
  bool CountsFromStarted() const { return countsFromStarted; }

 private:
  std::vector<ScriptCommand> commands, commandsFromStarted;  // in the order in which they are due
  size_t next = 0, nextFromStarted = 0;
  bool countsFromStarted = false;
};

}
