#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

enum class SocialConnectFormType : int32_t;

class SocialConnectTool : public ToolBase { // It asks the player to connect an account.
public:
    static Ref<SocialConnectTool> Create(MapView* view, SocialConnectFormType formType);
};

} // namespace orvanta
