#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

class QuestDetails;

class RecommendedAchDialogsTool : public ToolBase { // It explains a recommended quest.
public:
    static Ref<RecommendedAchDialogsTool> Create(MapView* view, Ref<QuestDetails> quest);
    static inline int32_t ForceAsteroidCode = 0;
};

} // namespace orvanta
