#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

class ChangeAsteroidDemoInfoTool : public ToolBase { // tells what the trial of a land is, and asks whether to begin
public:
    enum class Result : int32_t { Cancel = 0, Demo = 1, Buy = 2 };

    ChangeAsteroidDemoInfoTool(MapView* view, std::string skinId) : ToolBase(view), _skinId(std::move(skinId)) {}
    Task<Result> WaitDestroyWithResult(CancellationToken token);

protected:
    void AddAllForms() override;

private:
    void Listen(bool listen) override;
    void End(Result result);
    void CancelClicked() { End(Result::Cancel); }
    void DemoClicked() { End(Result::Demo); }
    void BuyClicked() { End(Result::Buy); }

    std::string _skinId;
    Result _result = Result::Cancel;
};

} // namespace orvanta
