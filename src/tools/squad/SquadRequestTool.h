#pragma once

#include "tools/dialogs/MessageInputYesNoTool.h"

namespace orvanta {

class SquadRequestTool : public MessageInputYesNoTool {}; // It asks the squad for troops.

} // namespace orvanta
