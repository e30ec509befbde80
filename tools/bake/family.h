#pragma once
#include "tools/bake/content_apps.h"

namespace Tillory {

// "Fire Station" for fire-station.
std::string TitleOf(std::string_view appName);

// What family.list tells of an app, where its own texts say nothing else: its order, its package, and the number by
// which the family's tables know it.
void FillFromFamilyList(ContentFiles& files, ContentApp& app);

}
