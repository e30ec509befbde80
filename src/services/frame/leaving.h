#pragma once
#include <string>
#include <string_view>

// The ways out of the app.
namespace Tillory::Vessant {

// The first package on the device whose name contains this; empty when there is none. Nothing matches no name.
std::string FindInstalledPackage(std::string_view bundle);

// Saves the game and starts the app of exactly this name. False when either fails.
bool LaunchApp(std::string_view package);

// An app's page, by its link or else by its id. Only for who has passed the gate. The attribution service, which the
// device's setting "attribution" names, is told where the visitor comes from. When no page opens, a message says so.
void OpenStoreLink(std::string link, std::string_view appID, std::string_view sourcePrefix = {});

}
