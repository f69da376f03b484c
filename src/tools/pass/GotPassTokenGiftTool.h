#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

class UIFormProxy;

class GotPassTokenGiftTool : public ToolBase { // tells of pass tokens that came as a gift or were bought
public:
    struct InputData {
        std::string UserName; // the giver
        int32_t BoughtTokensAmount = 0, TotalBoughtTokensAmount = 0;
        bool BoughtTokensMode() const { return BoughtTokensAmount > 0; }
    };
    static Ref<GotPassTokenGiftTool> Create(MapView* view, InputData data);
    GotPassTokenGiftTool(MapView* view, InputData data);
    ~GotPassTokenGiftTool() override;
    void Destroy(bool stopAllJobs) override;

protected:
    void AddAllForms() override;
    void RemoveAllForms() override;

private:
    void CloseForm();
    void OnHideFormUIFormGotPassTokenGiftCompleted(UIFormProxy&) { Destroy(false); }
    const InputData _data;
};

} // namespace orvanta
