#pragma once

#include "battle/objects/MapObject.h"
#include "tools/chain/ToolBase.h"

namespace orvanta {

class LuaHelper;
class MapObject;
class MapView;
class RectTransform;
class UIFormUnitInfo;

class UnitInfoTool : public ToolBase { // It shows what the scripts tell of a unit, and begins its upgrade.
public:
    struct ToolInputData {
        int32_t UnitCode = 0;
        bool WithNext = false; // The values of the next level show too.
        Ref<MapObject> Laboratory;
        int32_t ClassId = 0;
    };

    static Ref<UnitInfoTool> Create(MapView* view, ToolInputData inputData);
    UnitInfoTool(MapView* view, ToolInputData inputData, LuaHelper& luaHelper);
    ~UnitInfoTool() override;

protected:
    void AddAllForms() override;

private:
    void Listen(bool listen) override;
    void SetupFormUnitInfo(UIFormUnitInfo& form);
    void CloseEventHandler() { Destroy(/*stopAllJobs=*/false); }
    void UpgradeButtonClickedHandler();
    void AfterStartUpgradeCallback(const Value&);
    void InfoButtonClickedHandler(RectTransform* target, const std::string& description);

    ToolInputData _inputData;
    LuaHelper& _luaHelper;
};

} // namespace orvanta
