#pragma once

#include "tools/ToolBase.h"

namespace orvanta {

class MainPopupTool : public ToolBase { // one popup of the server
public:
    bool RestartAppPopupIsActive() const;
    void UpdateMessageTextFormPopup(std::string_view message);
};

} // namespace orvanta
