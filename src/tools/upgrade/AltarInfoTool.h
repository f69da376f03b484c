#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

class AltarInfoViewModel;
class ConfigLoader;

class AltarInfoTool : public ToolBase { // It tells what the altar of the zerg base does.
public:
    static Ref<AltarInfoTool> Create(MapView* view);
    AltarInfoTool(MapView* view, ConfigLoader& configLoader);
    ~AltarInfoTool() override;

protected:
    void AddAllForms() override;

private:
    void Fill();
    void Close() { Destroy(false); }

    ConfigLoader& _configLoader;
    Ref<AltarInfoViewModel> _viewModel;
};

} // namespace orvanta
