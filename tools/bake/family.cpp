/*
 * Fills in what an app's own texts leave open, from the line in the family's list that begins with
 * the app's name. FillFromFamilyList changes the ContentApp and also the loaded text of its game
 * settings, so it must run before those settings are read.
 */
#include "tools/bake/family.h"

#include <algorithm>

#include "engine/content/names.h"

namespace Tillory {

std::string TitleOf(std::string_view appName) {
  std::string title(appName);
  std::ranges::replace(title, '-', ' ');
  for (size_t i = 0; i < title.size(); ++i) {
    // The test for 0 comes first, as there is no letter before the first one.
    if (i == 0 || title[i - 1] == ' ') title[i] = static_cast<char>(std::toupper(title[i]));
  }
  return title;
}

static TextFile* FindText(ContentFiles& files, std::string_view path) {
  auto found = std::ranges::find(files.texts, path, [](auto& text) { return std::string_view(text->path); });
  return found == files.texts.end() ? nullptr : found->get();
}

void FillFromFamilyList(ContentFiles& files, ContentApp& app) {
  TextFile* family = FindText(files, "family");
  if (!family) return;
  auto entry = std::ranges::find(family->lines, app.name, [](auto& line) { return line.Word(0); });
  double number = 0;
  // Without a line or a readable number nothing at all is filled in.
  if (entry == family->lines.end() || !ReadNumber(entry->Word(1), number)) return;

  if (app.order == ContentApp::last) app.order = static_cast<int>(number);
  if (app.package.empty()) {
    app.package = "brightlane.";
    std::ranges::copy_if(app.name, std::back_inserter(app.package),
                         [](char c) { return c != '-'; });  // no phone takes one
  }
  TextFile* build = FindText(files, Text(AppFolderOf(app.file->path), "RuntimeGameInformations"));
  if (!build || build->lines.empty()) return;
  TextLine& settings = build->lines[0];
  // A value counts as said if it stands on the first line or on one directly below. Adding a field
  // may move the others, so nothing may hold a pointer to them yet. The number goes in just as the
  // list writes it.
  for (auto& [name, value] : {std::pair{"gameName", app.title}, {"backendGameID", std::string(entry->Word(1))}}) {
    auto isSaid = [&](const TextLine& line) { return std::ranges::count(line.fields, name, &TextField::name) > 0; };
    if (!isSaid(settings) && std::ranges::none_of(settings.below, isSaid))
      settings.fields.push_back({name, WordValue(settings.line, value)});
  }
}

}
