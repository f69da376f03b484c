/*
 * Opens one modal form for a unit, fills it from a Lua function and reacts to its buttons. Clicks
 * on the upgrade and info buttons arrive through events of the view model classes, wired in
 * Listen, while the close click is subscribed on the form itself. An upgrade runs in the
 * laboratory given at opening, and its callback closes the tool before the commands are sent.
 */
#include "tools/upgrade/UnitInfoTool.h"

#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Container.h"
#include "engine/ui/RectTransform.h"
#include "scripting/lua/LuaHelper.h"
#include "sync/queue/ActionBase.h"
#include "tools/chain/ToolForms.h"
#include "tools/chain/Wiring.h"
#include "ui/infolines/LineInfoViewModel.h"
#include "ui/mvvm/views/InfoPopup.h"
#include "ui/upgrade/UIFormUnitInfo.h"
#include "ui/widgets/UIPopupInfoTextWidget.h"
#include "views/map/MapView.h"

namespace orvanta {

using Tool = UnitInfoTool;

Ref<Tool> UnitInfoTool::Create(MapView* view, ToolInputData inputData) {
    return FactorySlot<Tool>().Create(view, std::move(inputData));
}

UnitInfoTool::UnitInfoTool(MapView* view, ToolInputData inputData, LuaHelper& luaHelper)
    : ToolBase(view)
    , _inputData(std::move(inputData))
    , _luaHelper(luaHelper) {}

UnitInfoTool::~UnitInfoTool() = default;

void UnitInfoTool::Listen(bool listen) {
    const Wiring wire(this, listen);
    wire(UIFormUnitInfoViewModel::UpgradeButtonClicked, &Tool::UpgradeButtonClickedHandler);
    wire(LineInfoViewModel::InfoButtonClicked, &Tool::InfoButtonClickedHandler);
}

void UnitInfoTool::AddAllForms() {
    ShowFormModal<UIFormUnitInfo>([this](UIFormUnitInfo& form) { SetupFormUnitInfo(form); });
}

void UnitInfoTool::SetupFormUnitInfo(UIFormUnitInfo& form) {
    Subscribe(form.CloseClicked, &Tool::CloseEventHandler);
    const auto question = New<Dictionary>(Dictionary{{"code", _inputData.UnitCode}, {"withNext", _inputData.WithNext}});
    // The script may return nothing. The form then gets a default model, so it still opens and can
    // be closed.
    const auto model = _luaHelper.CallFunction<UIFormUnitInfoModel>("zo.getUnitInfo", LuaHelper::Twice(question));
    form.SetViewModel(New<UIFormUnitInfoViewModel>(model ? *model : UIFormUnitInfoModel()));
}

void UnitInfoTool::UpgradeButtonClickedHandler() {
    // Laboratory must be set by the opener, since it is dereferenced here and not when the tool is
    // created.
    UpgradeUnitOrPerk(*_inputData.Laboratory, _inputData.ClassId,
                      CallbackObject(this, &Tool::AfterStartUpgradeCallback), {}, nullptr);
}

void UnitInfoTool::AfterStartUpgradeCallback(const Value&) {
    // The reference is taken before Destroy because the view is still needed after it.
    const Ref<MapView> view = View();
    Destroy(/*stopAllJobs=*/false);
    view->SendActions(/*notifyNow=*/true);
}

void UnitInfoTool::InfoButtonClickedHandler(RectTransform* target, const std::string& description) {
    auto* form = GetForm<UIFormUnitInfo>();
    if (!form || !target) return;
    // A press while a bubble is open only closes it, whichever line was pressed.
    if (form->InfoPopupIsShown()) return form->HideInfoPopup();
    const InfoPopup::Look look = InfoPopup::LookFor(*target);
    form->ShowInfoPopup(description, *target, look.Pivot, look.Arrow,
                        [](UIPopupInfoTextWidget& text) { text.AlignByCenter(); });
}

} // namespace orvanta
