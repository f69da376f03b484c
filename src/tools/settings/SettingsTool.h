#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

class SettingsTool : public ToolBase {}; // It shows the settings.

} // namespace orvanta
