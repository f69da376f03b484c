/*
 * Shows the lines of the pass in a modal form and reports through a callback whether one was
 * activated. One view model serves the whole life of the tool and gets a new model at set-up and
 * when a promotion ends. A click on a line paid by tokens tries to activate it, and a click on
 * another line leads to the shop. Close and RemoveAllForms both take the callback out of its
 * member, so the first of them to run decides what the caller hears.
 */
#include "tools/pass/PassPremiumRewardLineInfoTool.h"

#include "config/texts/PassConstants.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/SignalBus.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "features/pass/OrvantaPassHelper.h"
#include "features/pass/OrvantaPassLuaHelper.h"
#include "localisation/L10N.h"
#include "model/world/ShopCategory.h"
#include "tools/chain/ToolForms.h"
#include "tools/chain/Wiring.h"
#include "tools/pass/PassActivation.h"
#include "tools/shop/ShopTreasureTool.h"
#include "ui/pass/UIFormOrvantaPassActivate.h"
#include "views/map/MapView.h"

namespace orvanta {

using Tool = PassPremiumRewardLineInfoTool;

Ref<Tool> PassPremiumRewardLineInfoTool::Create(MapView* view, Callback<void(bool)> onPurchased) {
    return FactorySlot<Tool>().Create(view, std::move(onPurchased));
}

PassPremiumRewardLineInfoTool::PassPremiumRewardLineInfoTool(MapView* view, Callback<void(bool)> onPurchased)
    : ToolBase(view)
    , _onPurchased(std::move(onPurchased))
    , _passActivateViewModel(New<OrvantaPassActivateViewModel>()) {}

PassPremiumRewardLineInfoTool::~PassPremiumRewardLineInfoTool() = default;

void PassPremiumRewardLineInfoTool::Listen(bool listen) {
    const Wiring wire(this, listen);
    wire(OrvantaPassActivateWidgetViewModel::OnClickEvent, &Tool::PassActionButtonClicked);
    wire(OrvantaPassActivateWidgetViewModel::PromoPassEnded, &Tool::RefreshViewModel);
    wire.Signal<ApplyChangesSignal>(*Holder::Signals, &Tool::OnApplyChangesSignal);
}

void PassPremiumRewardLineInfoTool::AddAllForms() {
    ShowFormModal<UIFormOrvantaPassActivate>([this](UIFormOrvantaPassActivate& form) {
        Subscribe(_passActivateViewModel->OnCloseEvent, &Tool::CloseEventHandler);
        // The model is filled in before the form gets the view model, so the form does not start
        // with an empty one.
        RefreshViewModel();
        form.SetViewModel(_passActivateViewModel);
    });
}

void PassPremiumRewardLineInfoTool::RemoveAllForms() {
    // Reports false if the window goes without Close having run. After Close the member is empty,
    // and the code counts on such a call doing nothing.
    std::exchange(_onPurchased, {})(false);
    ToolBase::RemoveAllForms();
}

void PassPremiumRewardLineInfoTool::RefreshViewModel() {
    _passActivateViewModel->SetModel(GetOrvantaPassActivateModel());
}

OrvantaPassInfoModel PassPremiumRewardLineInfoTool::GetOrvantaPassActivateModel() {
    const OrvantaPassActivateData data = Holder::OrvantaPassLuaHelper->GetOrvantaPassActivateData();
    OrvantaPassInfoModel model{.LeftTime = FormatOrAsIs(GlobalConstants::PassConstants::PassSeasonTillFormat.Text(),
                                                        Format("#@{0}##", OrvantaPassHelper::GetSeasonTill())),
                               .Title = data.Title};
    // Each refresh makes new widget view models, so none from an earlier model are carried over.
    for (const Ref<OrvantaPassActivateWidgetModel>& pass : data.Passes)
        model.Passes.push_back(New<OrvantaPassActivateWidgetViewModel>(pass));
    return model;
}

void PassPremiumRewardLineInfoTool::PassActionButtonClicked(const Ref<OrvantaPassActivateWidgetModel>& model) {
    if (!model->ByTokens) return LeadToTokens();
    // If the activation is refused, the window stays open and the callback is kept for later.
    if (PassActivation::WithTokens(*this)) Close(/*isPurchased=*/true);
}

void PassPremiumRewardLineInfoTool::LeadToTokens() {
    // Both tools are looked up and held before Close, while this tool still has its place in the
    // hierarchy.
    const Ref<ToolBase> root = View()->ActiveTool();
    const Ref shop(FindParentToolInHierarchy<ShopTreasureTool>());
    ShowMessage(L10N::GetLocalizedL10NInfo("shiw_no_pass_tokens"));
    Close(/*isPurchased=*/false);
    // A shop among the parents is reused. Otherwise the tool that was active opens the supply
    // category, and with neither of them only the message appears.
    if (shop)
        shop->OfferToken();
    else if (root)
        root->OpenShopCategory(ShopCategory::Supply);
}

void PassPremiumRewardLineInfoTool::OnApplyChangesSignal(const ApplyChangesSignal& signal) {
    if (PassActivation::IsAmong(signal)) Close(/*isPurchased=*/true);
}

// The tool ends with its window: as a child that stays, it would hold back all that waits for a free screen.
void PassPremiumRewardLineInfoTool::Close(bool isPurchased) {
    // The answer has to go out before Destroy, whose clean-up may reach RemoveAllForms and would
    // then report false. The callback may itself end the tool, which is why the next line checks.
    std::exchange(_onPurchased, {})(isPurchased);
    if (!IsDestroying()) Destroy(false);
}

} // namespace orvanta
