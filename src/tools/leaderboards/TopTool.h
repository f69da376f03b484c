#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

class TopTool : public ToolBase { // It shows the leaderboards.
public:
    static Ref<TopTool> GetTool(MapView* view, const Value& data); // It restores what Save gave, or gives none.
    static Ref<TopTool> CreateForTournamentRegistration(MapView* view,
                                                        float arrowSeconds); // An arrow points at the button.
};

} // namespace orvanta
