#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

class QuestDetails;

// A speaker explains a recommended quest. Then an arrow leads to what the player has to do. All of it stands in the
// configuration.
class RecommendedAchDialogsTool : public ToolBase {
public:
    static Ref<RecommendedAchDialogsTool> Create(MapView* view, Ref<QuestDetails> quest);
    RecommendedAchDialogsTool(MapView* view, Ref<QuestDetails> quest);
    ~RecommendedAchDialogsTool() override;
    static inline int32_t ForceAsteroidCode = 0; // where the next look at the campaign goes; 0: as usual

    void OnCloseMessage() override { Destroy(/*stopAllJobs=*/false); }

protected:
    void Initialize() override;

private:
    Task<> Explain(CancellationToken token);
    std::string TextOf(const Dictionary& dialog);
    void PointAt(const Dictionary& dialog);

    const Ref<QuestDetails> _quest;
};

} // namespace orvanta
