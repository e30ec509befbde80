/*
 * Takes back the permission at once but asks for the window a second later, so nobody finds the
 * flag still set in between.
 */
#include "core/rewards/rating.h"

#include "core/reports/logging.h"
#include "core/wait.h"

namespace Tillory {

void TYNativeInAppRating::Request() {
  canShowWindow = false;
  TYCDebugLogDisplayer::OwnPrinter("iOS inApp rating won't work in editor");
  StartRoutine(RequestWindow());
}

Routine TYNativeInAppRating::RequestWindow() {
  co_await TYWaitForSeconds(1);
  iOSNativeRating::RequestRatingWindow();
}

}
