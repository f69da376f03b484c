#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

class MapView;

class FragmentsInfoTool : public ToolBase { // It explains how fragments are got and used.
public:
    struct ToolParams {
        bool IsWatchingProfile = false;
        Callback<void()> CompletedCallback;
    };

    static Ref<FragmentsInfoTool> Create(MapView* view, ToolParams parameters);
    FragmentsInfoTool(MapView* view, ToolParams parameters) : ToolBase(view), _parameters(std::move(parameters)) {}

    void Destroy(bool stopAllJobs) override;

protected:
    void AddAllForms() override;

private:
    void Close() { Destroy(false); }

    ToolParams _parameters;
};

} // namespace orvanta
