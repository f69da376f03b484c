#include "tools/skins/FragmentsInfoTool.h"

#include "app/root/AppGlobalState.h"
#include "config/Names.h"
#include "config/texts/DialogStrings.h"
#include "config/texts/FormFragmentsInfo.h"
#include "config/texts/FormInboxConstants.h"
#include "config/texts/FormTaskManagerConstants.h"
#include "config/texts/FormZergResources.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/tasks/Frame.h"
#include "engine/base/text/Strings.h"
#include "model/world/LibModel.h"
#include "model/world/ShopCategory.h"
#include "tools/chain/ToolBase.h"
#include "tools/chain/ToolForms.h"
#include "tools/shop/ShopTool.h"
#include "tools/squad/SquadTool.h"
#include "ui/shop/ShopItemDetails.h"
#include "ui/skins/FragmentForms.h"
#include "ui/skins/NucleotidsInfo.h"
#include "views/map/MapView.h"

namespace orvanta {

Ref<FragmentsInfoTool> FragmentsInfoTool::Create(MapView* view, ToolParams parameters) {
    return FactorySlot<FragmentsInfoTool>().Create(view, std::move(parameters));
}

FragmentsInfoTool::FragmentsInfoTool(MapView* view, ToolParams parameters)
    : ToolBase(view)
    , _parameters(std::move(parameters))
    , _viewModel(New<FragmentsInfoDataViewModel>()) {}

FragmentsInfoTool::~FragmentsInfoTool() = default;

void FragmentsInfoTool::AddAllForms() {
    ShowFormModal<UIFormMVVMFragmentsInfo>([this](UIFormMVVMFragmentsInfo& form) {
        const bool leadsOn = Holder::AppGlobalState->AppState != AppState::Visit && !_parameters.IsWatchingProfile;
        const auto way = [&](FragmentsInfoItems type, Callback<void()> lead = {}) {
            const auto row = New<FragmentInfoData>();
            row->ItemType = type;
            if (lead && leadsOn)
                row->OptionalButtonText = GlobalConstants::FormTaskManagerConstants::OptionalButtonText.Text();
            row->OptionalButtonCallback = std::move(lead);
            return row;
        };
        using enum FragmentsInfoItems;
        const auto trade = way(Trade, {this, &FragmentsInfoTool::OnTradeClicked});
        trade->OptionalButtonIsGray = !Holder::LibModel->IsInSquad() || !View()->HasSquadMapObject();
        _viewModel->SetModel({std::string(GlobalConstants::FormFragmentsInfo::Title.Text()),
                              {way(Get, {this, &FragmentsInfoTool::OnGetClicked}), way(Open), way(Collect), trade}});
        Subscribe(_viewModel->OnCloseEvent, &FragmentsInfoTool::Close);
        form.SetViewModel(_viewModel, /*ifNotSetYet=*/true);
    });
}

void FragmentsInfoTool::OnGetClicked() {
    if (FindParentToolInHierarchy<ShopTool>()) return Destroy(false);
    OpenShopCategoryInternal(ShopCategory::Supply, [](const ShopItemDetails& item) { return item.IsContainer; });
}

void FragmentsInfoTool::OnTradeClicked() {
    if (!View()->HasSquadMapObject()) return ShowMessage(GlobalConstants::DialogStrings::BuildSquadText.Text());
    if (!Holder::LibModel->IsInSquad())
        return ShowMessage(
            GlobalConstants::ActionsErrorsCodes::GetLocalizedValue(GlobalConstants::ActionsErrorsCodes::NotInSquad));
    OpenFormSquadControl(FindParentToolInHierarchy<ShopTool>() != nullptr);
}

static Ref<SquadTool> SquadWithArrow(MapView& view) {
    return SquadTool::Create(&view, view.FindSquad(), {.PointArrowToFragmentsButton = true});
}

static Task<> OpenSquadAfterShop(Handle<MapView> view) {
    constexpr int32_t framesToClose = 15;
    co_await Frame::Skip(framesToClose);
    const Ref<ToolBase> root = view ? view->ActiveTool() : nullptr;
    if (root && !root->IsDestroying()) root->AddChildTool(SquadWithArrow(*view)).Forget();
}

// From the shop, the squad takes the shop's place.
void FragmentsInfoTool::OpenFormSquadControl(bool addChildToActiveTool) {
    if (!addChildToActiveTool) return AddChildTool(SquadWithArrow(*View())).Forget();
    const Handle<MapView> view(View());
    if (const Ref<ToolBase> root = view->ActiveTool()) root->RemoveChildTool(false);
    OpenSquadAfterShop(view).Forget();
}

void FragmentsInfoTool::Destroy(bool stopAllJobs) {
    ToolBase::Destroy(stopAllJobs);
    std::exchange(_parameters.CompletedCallback, {})();
}

// ---- Nucleotides

NucleotidsInfoTool::NucleotidsInfoTool(MapView* view) : ToolBase(view), _viewModel(New<NucleotidsInfoViewModel>()) {}

NucleotidsInfoTool::~NucleotidsInfoTool() = default;

void NucleotidsInfoTool::AddAllForms() {
    ShowFormModal<UIFormNucleotidsInfo>([this](UIFormNucleotidsInfo& form) {
        Subscribe(_viewModel->OnCloseEvent, &NucleotidsInfoTool::Close);
        RefreshViewModel();
        form.SetViewModel(_viewModel, /*ifNotSetYet=*/true);
    });
}

void NucleotidsInfoTool::RefreshViewModel() {
    using enum NucleotidsInfoItems;
    NucleotidsInfoData data{
        std::string(GlobalConstants::FormZergResources::Title.Text()),
        Strings::Upper(GlobalConstants::FormInboxConstants::CommunicationRulesConfirmButtonText.Text()),
        {}};
    for (const NucleotidsInfoItems item : {Soldier, Nucleotids, Bug})
        data.NucleotidsInfo.push_back(New<NucleotidsInfoWidgetData>(item));
    _viewModel->SetModel(std::move(data));
}

} // namespace orvanta
