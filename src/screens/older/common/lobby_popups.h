// The ways to popups that the lobby's frame loads when they are first wanted.
#pragma once
#include "app/client.h"
#include "records/pilot.h"

namespace KVR7 {

void AskForPopup(const std::string& szClass); // one that opens on its name alone
void OpenProfile(const Ptr<_PCSimpleInfo>&);  // nothing without one
}
