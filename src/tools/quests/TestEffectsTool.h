#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

class TestEffectsTool : public ToolBase { // opens the developers' form of effects, from the debug menu
public:
    static Ref<TestEffectsTool> Create(MapView* view);
    explicit TestEffectsTool(MapView* view) : ToolBase(view, /*logging=*/true) {}

protected:
    void AddAllForms() override;

private:
    void CloseFormHandler() { Destroy(/*stopAllJobs=*/false); }
};

} // namespace orvanta
