/*
 * Shows one modal form with one of two texts, for bought tokens or for a gift. Either button hides
 * the form, and the finished hiding destroys the tool. The work that follows sits in Destroy, so
 * it is also done when something else ends the tool: a gift is removed from the pass info, and the
 * parent gets a notification for the pass sheet of the port.
 */
#include "tools/pass/GotPassTokenGiftTool.h"

#include "core/services/StaticDependenciesHolder.h"
#include "features/pass/OrvantaPassHelper.h"
#include "tools/chain/ToolForms.h"
#include "tools/notifications/FormNotifications.h"
#include "ui/pass/PassForms.h"
#include "views/map/MapView.h"

namespace orvanta {

using Tool = GotPassTokenGiftTool;

Ref<Tool> GotPassTokenGiftTool::Create(MapView* view, InputData data) {
    return FactorySlot<Tool>().Create(view, std::move(data));
}

GotPassTokenGiftTool::GotPassTokenGiftTool(MapView* view, InputData data) : ToolBase(view), _data(std::move(data)) {}

GotPassTokenGiftTool::~GotPassTokenGiftTool() = default;

void GotPassTokenGiftTool::AddAllForms() {
    ShowFormModal<UIFormGotPassTokenGift>([this](UIFormGotPassTokenGift& form) {
        Subscribe(form.OnCloseClickedEvent, &Tool::CloseForm);
        Subscribe(form.OnOkClickedEvent, &Tool::CloseForm);
        // A bought amount of 3 selects the first text, an amount of 0 the one with the giver's
        // name.
        if (_data.BoughtTokensMode())
            form.SetYouBoughtTokensText(_data.BoughtTokensAmount, _data.TotalBoughtTokensAmount);
        else
            form.SetYouGotGiftFromText(_data.UserName);
    });
    GetFormProxy<UIFormGotPassTokenGift>()->HideFormCompleted.Add(this,
                                                                  &Tool::OnHideFormUIFormGotPassTokenGiftCompleted);
}

void GotPassTokenGiftTool::RemoveAllForms() {
    if (UIFormProxy* proxy = GetFormProxy<UIFormGotPassTokenGift>())
        proxy->HideFormCompleted.Remove(this, &Tool::OnHideFormUIFormGotPassTokenGiftCompleted);
    ToolBase::RemoveAllForms();
}

void GotPassTokenGiftTool::CloseForm() {
    HideUIForm<UIFormGotPassTokenGift>();
}

void GotPassTokenGiftTool::Destroy(bool stopAllJobs) {
    // Destroy may be called again while the tool is closing. Without this check the removal and
    // the notification would be repeated.
    if (IsDestroying()) return;
    // Fetched and held before the base class tears the tool down, as the link to the parent may be
    // gone afterwards.
    const Ref<ToolBase> parent(ParentTool());
    if (!_data.BoughtTokensMode()) OrvantaPassHelper::RemoveDonatedFromInfo(_data.UserName);
    ToolBase::Destroy(stopAllJobs);
    if (parent && !parent->IsDestroying())
        parent->SetNextNotification(New<OrvantaPortFormNotification>(OrvantaPortTool::Data{
            OrvantaPortTool::Sheet::OrvantaPass, OrvantaPortTool::Buttons::CaravanAndPassAndEmbassy}));
}

} // namespace orvanta
