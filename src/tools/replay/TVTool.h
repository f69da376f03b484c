#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

class TvSheet;

class TVTool : public ToolBase { // lists the battles that are worth watching
public:
    explicit TVTool(MapView* view);
    ~TVTool() override;
    void Destroy(bool stopAllJobs) override;

private:
    void AddAllForms() override;
    std::unique_ptr<TvSheet> _sheet;
};

} // namespace orvanta
