#pragma once
#include <mutex>
#include <string>
#include <vector>

namespace Tillory::FastSerializer {
class SerializationWriter;
}

namespace Tillory::Core {

class ActionQueue;

// The files of one save. Each is written beside the one that it will replace, with Write or Files::Write. Move() puts
// all in their places at once: whatever ends the game, afterwards either all are new or all are old.
class TempFileHolder {
 public:
  struct TempFileData {
    std::string tempFile;    // to be written to; a file that isn't there in the end leaves the old one as it is
    std::string targetFile;  // to be replaced
  };

  // All files lie below that folder.
  explicit TempFileHolder(std::string directory) : directory(std::move(directory)) {}
  ~TempFileHolder();  // what was not moved is deleted
  TempFileHolder(const TempFileHolder&) = delete;

  std::string AddFile(const std::string& file);  // gives the path to write to; on any thread
  // The same, and writes it, at once or by the worker. What stands there already isn't written again. Raises an error
  // when the disk doesn't take it.
  void Write(const std::string& file, std::string_view content);
  void Write(const std::string& file, FastSerializer::SerializationWriter&& content, ActionQueue& queue);
  std::vector<TempFileData> GetBuffer() const;
  // Raises an error, and all old files stay, when the disk doesn't take them.
  void Move();

  // For whoever holds the family's lock, before anything else is done: finishes a move that was cut off. False when
  // that can't be done: then the files there are out of step, and best left alone.
  static bool FinishMove(const std::string& directory);
  // The same, for what a save left behind when it was cut off: deletes it.
  static void DeleteLeftovers(const std::string& folder);

 private:
  const std::string directory;
  mutable std::mutex lock;
  std::vector<TempFileData> buffer;
};

}
