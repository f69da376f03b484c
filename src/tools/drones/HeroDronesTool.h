/*
 * Declares the tool that shows the drones of one laboratory and changes which hero each belongs
 * to. The laboratory is fixed at creation and is used for the actions, for the filter on map
 * changes and for the upgrade tools opened from here. Connect and Disconnect take no drone, so the
 * selection has to be made before either is called.
 */
#pragma once

#include "engine/base/SignalBus.h"
#include "tools/chain/ToolBase.h"
#include "ui/drones/UIFormHeroDrones.h"

namespace orvanta {

class ActionBase;
class ApplyChangesSignal;
class LuaHelper;
class MapObject;
class MapView;
class RectTransform;
struct HeroDroneWidgetModel;
struct SelectorElementModel;

class HeroDronesTool : public ToolBase { // connects drones to heroes, and leads to their upgrades
public:
    static Ref<HeroDronesTool> Create(MapView* view, MapObject& dronesLaboratory);
    HeroDronesTool(MapView* view, Ref<MapObject> dronesLaboratory, LuaHelper& luaHelper, SignalBus& signalBus);
    ~HeroDronesTool() override;
    void BackHandler() override;

protected:
    void AddAllForms() override;

private:
    void Listen(bool listen) override;
    void Close() { Destroy(/*stopAllJobs=*/false); }
    void Refresh();
    void OnApplyChanges(const ApplyChangesSignal& signal);
    void OpenInfo(const HeroDroneWidgetModel& drone);
    void OpenInstantUpgrade(const HeroDroneWidgetModel& drone);
    void OpenSelector(RectTransform& anchor, int32_t droneClassId);
    void OnHeroChosen(const SelectorElementModel& hero);
    void Connect(int32_t heroId);
    void Disconnect();
    void Send(ActionBase& action);

    Ref<MapObject> _dronesLaboratory;
    LuaHelper& _luaHelper;
    SignalBus& _signalBus;
    // Stays the same object for the life of the tool. Refresh swaps the model inside it, which
    // keeps the close subscription valid.
    Ref<HeroDronesViewModel> _heroDronesViewModel;
    int32_t _selectedDrone = 0; // class for which the selector was last opened
};

} // namespace orvanta
