#include "app/managers/BlurScreenManager.h"
#include "app/root/App.h"
#include "app/root/AppGlobalState.h"
#include "app/root/AppViews.h"
#include "app/signals/CardSignals.h"
#include "app/signals/SyncSignals.h"
#include "config/Feature.h"
#include "config/texts/DialogStrings.h"
#include "config/texts/LoadingTextStrings.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Container.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "features/skins/AsteroidSkinModels.h"
#include "features/skins/LandSkinsHelper.h"
#include "localisation/L10N.h"
#include "model/world/LibModel.h"
#include "sync/commands/AsteroidActions.h"
#include "tools/campaign/ChangeAsteroidTool.h"
#include "tools/chain/ToolForms.h"
#include "tools/chain/Tools.h"
#include "tools/chain/Wiring.h"
#include "tools/skins/AsteroidSkinDemoExpiredTool.h"
#include "tools/skins/ChangeAsteroidDemoInfoTool.h"
#include "tools/skins/LandPreviewTool.h"
#include "ui/dialogs/UIFormMessageBox.h"
#include "ui/skins/AsteroidSkinViews.h"
#include "ui/widgets/ButtonsSetup.h"
#include "views/base/HomeMapView.h"
#include "visuals/camera/CameraDragControl.h"
#include "visuals/camera/CameraMode.h"
#include "visuals/camera/CameraModeChangeHelper.h"
#include "visuals/camera/GameCamera.h"
#include "visuals/camera/TouchControl.h"

namespace orvanta {

// ---- What they share

bool AsteroidBuyTool::SetSkin(const std::string& skinId) {
    const auto action = New<SetAsteroidSkinAction>(skinId);
    if (!action->ExecuteAction()) {
        zoLog::Error(this, Format("SetAsteroidSkin -> skin: {0}, error: {1}", skinId, action->Result));
        return false;
    }
    if (View()) View()->SendActions(/*notifyNow=*/true);
    ReloadWorld();
    return true;
}

void AsteroidBuyTool::ReloadWorld() {
    Holder::App->SendNeedWorldRequest(/*loadActionsFromDisc=*/false, /*tellAboutSavedCommands=*/false).Forget();
    Holder::AppViews->DisableViews();
    Holder::AppGlobalState->SetIsSyncInProgress(false);
    Holder::BlurScreenManager->SetBlurScreen(GlobalConstants::LoadingTextStrings::Loading, /*showButton=*/false,
                                             /*isScan=*/false);
}

// ---- The list of lands

ChangeAsteroidTool::ChangeAsteroidTool(MapView* view, std::optional<int32_t> selectedIndex)
    : AsteroidBuyTool(view)
    , _lands(New<ChangeAsteroidViewModel>())
    , _selectedIndex(selectedIndex) {
    _supportOwnBackHandler = true;
}

ChangeAsteroidTool::~ChangeAsteroidTool() = default;

Ref<ChangeAsteroidTool> ChangeAsteroidTool::GetTool(MapView* view, const Value& data) {
    return FactorySlot<ChangeAsteroidTool>().Create(view, data.AsInt());
}

Value ChangeAsteroidTool::Save() {
    return _selectedIndex ? Value(*_selectedIndex) : Value();
}

CameraMode ChangeAsteroidTool::GetToolCameraMode() const {
    return CameraMode::Space;
}

Task<> ChangeAsteroidTool::SetupTool(CancellationToken cancellationToken) {
    co_await AsteroidBuyTool::SetupTool(cancellationToken);
    if (cancellationToken.IsCancelled() || IsDestroying()) co_return;
    co_await Holder::CameraModeChangeHelper->SwitchGameCameraMode(GetToolCameraMode(), cancellationToken);
    if (!cancellationToken.IsCancelled() && !IsDestroying()) Holder::AppViews->DisablePreloaderAndBlur();
}

void ChangeAsteroidTool::Listen(bool listen) {
    const Wiring wire(this, listen);
    wire(Land::AsteroidSkinClicked, &ChangeAsteroidTool::AsteroidSkinClicked);
    wire(Land::SetButtonClicked, &ChangeAsteroidTool::SetButtonClicked);
    wire(Land::SetDemoButtonClicked, &ChangeAsteroidTool::SetDemoButtonClicked);
    wire(Land::TryDemoButtonClicked, &ChangeAsteroidTool::TryDemoButtonClicked);
    wire(Land::PreviewButtonClicked, &ChangeAsteroidTool::PreviewButtonClicked);
    wire(_lands->ReturnHomeCallback, &ChangeAsteroidTool::ReturnHomeHandler);
    wire.Signal<AsteroidSkinsChangedSignal>(*Holder::Signals, &ChangeAsteroidTool::RebuildList);
    if (listen)
        TouchControl::LockTouchControlAndGUI(/*lockGui=*/false);
    else
        TouchControl::UnlockTouchControlAndGUI();
}

void ChangeAsteroidTool::AddAllForms() {
    RebuildList();
    RegisterProxy<UIFormChangeAsteroid>([this](UIForm& form) { form.SetViewModel(_lands); })->Show("MainCanvas");
}

void ChangeAsteroidTool::RebuildList() {
    ChangeAsteroidModel model;
    const Ref<AsteroidSkinsData> data = Holder::LandSkinsHelper->GetAsteroidSkinsData();
    for (const Ref<AsteroidSkinWidgetModel>& land : data->Skins)
        if (land) model.SkinsViewModels.push_back(New<Land>(land));
    _lands->SetModel(std::move(model));
    ShowSelection();
}

void ChangeAsteroidTool::ShowSelection() {
    for (int32_t index = 0; index < _lands->Skins.Count(); ++index) {
        Land& land = *_lands->Skins[index];
        const bool isSelected = _selectedIndex == index;
        land.IsSelected.SetValue(isSelected);
        land.ShowPreviewButton.SetValue(isSelected && land.Model->CanShowPreview);
        land.ShowShortSale.SetValue(!isSelected && land.ShowSaleTimer.Value());
    }
}

void ChangeAsteroidTool::AsteroidSkinClicked(Land& land) {
    if (!land.LockedReason.Value().empty()) return;
    _selectedIndex = _lands->Skins.IndexOf(&land);
    ShowSelection();
}

void ChangeAsteroidTool::SetButtonClicked(Land& land) {
    if (land.Model->State == AsteroidSkinState::Available) SetSkin(land.Model->SkinId);
}

void ChangeAsteroidTool::SetDemoButtonClicked(Land& land) {
    SetSkin(land.Model->SkinId);
}

void ChangeAsteroidTool::TryDemoButtonClicked(Land& land) {
    TryDemo(Ref(&land)).Forget();
}

Task<> ChangeAsteroidTool::TryDemo(Ref<Land> land) {
    using Result = ChangeAsteroidDemoInfoTool::Result;
    const auto question = FactorySlot<ChangeAsteroidDemoInfoTool>().Create(View(), land->Model->SkinId);
    AddChildTool(question).Forget();
    if (co_await question->WaitDestroyWithResult(ToolCancellationToken()) != Result::Demo || IsDestroying()) co_return;
    const auto action = New<AddDemoAsteroidSkinAction>(land->Model->SkinId);
    if (!action->ExecuteAction())
        co_return zoLog::Error(
            this, Format("DemoAsteroidSkin -> skin: {0}, error: {1}", land->Model->SkinId, action->Result));
    View()->SendActions(/*notifyNow=*/true);
    RebuildList();
}

void ChangeAsteroidTool::PreviewButtonClicked(Land& land) {
    const std::string skin = land.Model->SkinId;
    Holder::ToolsRoot->SaveHierarchy();
    Holder::App->PreviewLand(skin);
}

void ChangeAsteroidTool::ReturnHomeHandler() {
    if (auto* base = dynamic_cast<BuilderMapView*>(View())) base->BackToMainBuilderMode();
}

// ---- The question before a trial

void ChangeAsteroidDemoInfoTool::Listen(bool listen) {
    using Form = ChangeAsteroidDemoInfoViewModel;
    const Wiring wire(this, listen);
    wire(Form::CancelButtonClicked, &ChangeAsteroidDemoInfoTool::CancelClicked);
    wire(Form::DemoButtonClicked, &ChangeAsteroidDemoInfoTool::DemoClicked);
    wire(Form::BuyButtonClicked, &ChangeAsteroidDemoInfoTool::BuyClicked);
}

void ChangeAsteroidDemoInfoTool::AddAllForms() {
    const auto setUp = [this](UIForm& form) {
        form.SetViewModel(New<ChangeAsteroidDemoInfoViewModel>(Holder::LandSkinsHelper->GetDemoInfoModel(_skinId)));
    };
    RegisterProxy<UIFormChangeAsteroidDemoInfo>(setUp)->Show("MainCanvas");
}

void ChangeAsteroidDemoInfoTool::End(Result result) {
    _result = result;
    Destroy(/*stopAllJobs=*/false);
}

Task<ChangeAsteroidDemoInfoTool::Result> ChangeAsteroidDemoInfoTool::WaitDestroyWithResult(CancellationToken token) {
    co_await WaitDestroy(token);
    co_return _result;
}

// ---- The preview

LandPreviewTool::LandPreviewTool(MapView* view) : AsteroidBuyTool(view) {}
LandPreviewTool::~LandPreviewTool() = default;

Task<> LandPreviewTool::SetupTool(CancellationToken cancellationToken) {
    const auto isOver = [&] { return cancellationToken.IsCancelled() || IsDestroying(); };
    co_await AsteroidBuyTool::SetupTool(cancellationToken);
    if (isOver()) co_return;
    co_await SwitchCameraToBaseMode(cancellationToken);
    if (isOver()) co_return;
    View()->FocusCommandCenter(/*smooth=*/true).Forget();
    Holder::AppViews->DisablePreloaderAndBlur();
    Holder::AppGlobalState->SetIsSyncInProgress(false);
}

void LandPreviewTool::Listen(bool listen) {
    const Wiring wire(this, listen);
    wire.Signal<AsteroidSkinsChangedSignal>(*Holder::Signals, &LandPreviewTool::AsteroidSkinsChanged);
    if (!listen || Feature::MapObjectHighlightUnderMouse())
        wire(Holder::GameCamera->DragControl()->OnMouseMoveRayCallback, &ToolBase::ControlHighlightOnMouseMove);
}

Ref<AsteroidSkinWidgetModel> LandPreviewTool::GetSelectedAsteroidModel() {
    if (!_selectedAsteroidModel)
        _selectedAsteroidModel =
            Holder::LandSkinsHelper->GetAsteroidSkinData(LibModel::GetLandIdFromWorld(Holder::LibModel->world.get()));
    return _selectedAsteroidModel;
}

void LandPreviewTool::AddAllForms() {
    RegisterProxy<UIFormPreviewLandSkin>(std::bind_front(&LandPreviewTool::SetupFormPreviewLandSkin, this))->Show("");
}

void LandPreviewTool::SetupFormPreviewLandSkin(UIFormPreviewLandSkin& form) {
    Subscribe(form.BackClicked, &LandPreviewTool::GoBack);
    Subscribe(form.ActionButtonClicked, &LandPreviewTool::ActionButtonClicked);
    const Ref<AsteroidSkinWidgetModel> land = GetSelectedAsteroidModel();
    form.SetBuyButtonText(land && land->SetButton ? land->SetButton->Text.Text() : "");
    const auto timer = land && land->SaleData ? land->SaleData->SaleCooldownText : std::nullopt;
    if (timer && !timer->Text().empty()) form.SetSaleTimer(timer->Text());
}

void LandPreviewTool::ActionButtonClicked() {
    const Ref<AsteroidSkinWidgetModel> land = GetSelectedAsteroidModel();
    if (land && land->State == AsteroidSkinState::Available) SetSkin(land->SkinId);
}

void LandPreviewTool::GoBack() {
    ReloadWorld();
}

void LandPreviewTool::AsteroidSkinsChanged(const AsteroidSkinsChangedSignal& signal) {
    if (signal.BoughtAsteroidSkin()) GoBack();
}

// ---- The end of a trial

using Expired = AsteroidSkinDemoExpiredTool;

AsteroidSkinDemoExpiredTool::AsteroidSkinDemoExpiredTool(MapView* view, Ref<AsteroidSkinWidgetModel> skin, bool restart)
    : AsteroidBuyTool(view)
    , _skin(std::move(skin))
    , _restart(restart) {
    _supportOwnBackHandler = true;
}

AsteroidSkinDemoExpiredTool::~AsteroidSkinDemoExpiredTool() = default;

Ref<Expired> AsteroidSkinDemoExpiredTool::Create(MapView* view, Ref<AsteroidSkinWidgetModel> skin,
                                                 bool restartOnCancel) {
    return FactorySlot<Expired>().Create(view, std::move(skin), restartOnCancel);
}

void AsteroidSkinDemoExpiredTool::AddAllForms() {
    ShowFormModal<UIFormMessageBox>(std::bind_front(&Expired::SetupFormMessageBox, this));
}

void AsteroidSkinDemoExpiredTool::SetupFormMessageBox(UIFormMessageBox& form) {
    const bool isForSale = _skin->SetButton && _skin->SetButton->IsVisible;
    Subscribe(form.NoClickEvent, &Expired::NoClicked);
    Subscribe(form.CloseClickEvent, &Expired::NoClicked);
    if (!isForSale) Subscribe(form.YesClickEvent, &Expired::NoClicked);
    const std::string name = _skin->SkinName ? _skin->SkinName->Text() : std::string();
    form.SetMessage(isForSale ? ButtonsSetup::YesNoClose : ButtonsSetup::YesClose,
                    L10N::GetLocalizedL10NInfo("asteroid_skin_demo_end_title"),
                    FormatOrAsIs(L10N::GetLocalizedL10NInfo("asteroid_skin_demo_end_desc"), name));
    form.SetupButtonsTexts(isForSale ? _skin->SetButton->Text.Text() : GlobalConstants::DialogStrings::Ok.Text(),
                           GlobalConstants::DialogStrings::Cancel);
    form.ShowSubject(_skin->Icon);
}

void AsteroidSkinDemoExpiredTool::NoClicked() {
    New<SetAsteroidSkinAction>(std::nullopt)->ExecuteImmediate();
    if (_restart) return Holder::Signals->Fire(RestartAppSignal{});
    Destroy(/*stopAllJobs=*/false);
}

void AsteroidSkinDemoExpiredTool::Destroy(bool stopAllJobs) {
    auto* home = dynamic_cast<HomeMapView*>(View());
    AsteroidBuyTool::Destroy(stopAllJobs);
    if (home) home->DemoExpiredSkinId.reset();
}

} // namespace orvanta
