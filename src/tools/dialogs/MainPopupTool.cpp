/*
 * Shows one popup chosen by the type in its parameters, either as a form or as a fame effect that
 * needs no form. The plain, warning and promo forms report the player's choice through
 * _popupFinishedAction; OnPopupFinished carries it out and then has PopupsManager remove the tool.
 * The Houston form has its own report and close events. Promotions and fame effects are handed
 * over as notifications instead of being shown directly, so the tool may exist for a while before
 * anything is visible.
 */
#include "tools/dialogs/MainPopupTool.h"

#include "app/managers/BrowserManager.h"
#include "app/managers/PopupsManager.h"
#include "app/root/AppGlobalState.h"
#include "app/root/AppViews.h"
#include "app/signals/SyncSignals.h"
#include "config/GlobalConstants.h"
#include "config/Names.h"
#include "config/texts/DialogStrings.h"
#include "core/collections/DictionaryUtils.h"
#include "core/log/zoLog.h"
#include "core/settings/PlatformHelper.h"
#include "engine/base/Describe.h"
#include "engine/base/Enums.h"
#include "engine/base/SignalBus.h"
#include "engine/base/text/Format.h"
#include "engine/base/text/Strings.h"
#include "engine/ui/RectTransform.h"
#include "platform/device/DODAdevizuZezoror.h"
#include "platform/support/SupportManager.h"
#include "sync/records/SystemResponse.h"
#include "tools/chain/ProjectExtentions.h"
#include "tools/chain/ToolForms.h"
#include "tools/dialogs/GuiVfxEffectNotification.h"
#include "tools/dialogs/PromoFormNotification.h"
#include "tools/hud/MainBuilderTool.h"
#include "ui/dialogs/PopupChoice.h"
#include "ui/dialogs/UIFormHouston.h"
#include "ui/dialogs/UIFormPopup.h"
#include "ui/dialogs/UIFormPopupWarning.h"
#include "ui/forms/UIFormManager.h"
#include "ui/hud/UIFormPlayer.h"
#include "ui/offers/FormPromoPopUpViewModel.h"
#include "views/base/BuilderMapView.h"

namespace orvanta {

MainPopupTool::MainPopupTool(MapView* view, Ref<PopupParameters> parameters, AppGlobalState& appGlobalState,
                             AppViews& appViews, SignalBus& signalBus, BrowserManager& browserManager,
                             PopupsManager& popupsManager, SupportManager& supportManager,
                             GuiVfxEffectController& effectController, DODAdevizuZezoror& platformServices)
    : ToolBase(view, true)
    , _parameters(std::move(parameters))
    , _appGlobalState(appGlobalState)
    , _appViews(appViews)
    , _signalBus(signalBus)
    , _browserManager(browserManager)
    , _popupsManager(popupsManager)
    , _supportManager(supportManager)
    , _effectController(effectController)
    , _platformServices(platformServices) {}

MainPopupTool::~MainPopupTool() = default;

Task<> MainPopupTool::SetupTool(CancellationToken token) {
    co_await ToolBase::SetupTool(token);
    // Subscribed before the popup is shown, so a choice made at once is not lost.
    Subscribe(_popupFinishedAction, UIAction<>::Handler(this, &MainPopupTool::OnPopupFinished), true);
    InitializeAndShowPopup();
}

// ---- Forms

void MainPopupTool::AddAllForms() {
    AddForm(ClassInfo::Of<UIFormPopup>().Name());
    AddForm(ClassInfo::Of<UIFormPopupWarning>().Name());
    AddForm(ClassInfo::Of<UIFormHouston>().Name());
    AddForm(ClassInfo::Of<UIFormPromoPopUp>().Name());
}

// Maps a form's class name to its proxy type; other names are ignored. A new form must be added
// here as well as in AddAllForms.
void MainPopupTool::AddForm(std::string_view name) {
    if (name == ClassInfo::Of<UIFormPopup>().Name()) CreateFormProxy<UIFormPopup>();
    if (name == ClassInfo::Of<UIFormPopupWarning>().Name()) CreateFormProxy<UIFormPopupWarning>();
    if (name == ClassInfo::Of<UIFormHouston>().Name()) CreateFormProxy<UIFormHouston>();
    if (name == ClassInfo::Of<UIFormPromoPopUp>().Name()) CreateFormProxy<UIFormPromoPopUp>();
}

void MainPopupTool::RemoveAllForms() {
    ToolBase::RemoveAllForms();
    // The pointer is cleared before StopEffect, so a completion callback or a second call finds
    // nothing left to stop. The effect is touched only while its transform, kept in _effectPlace,
    // still tests as present.
    IGuiVfxEffect* effect = std::exchange(_runningEffect, nullptr);
    if (effect && _effectPlace) effect->StopEffect();
}

void MainPopupTool::InitializeAndShowPopup() {
    // An unrecognised type is not an error: it falls through to the plain popup.
    const std::string& type = _parameters->popup_type;
    if (type == "warning") return ShowPopupForm<UIFormPopupWarning>();
    if (type == "houston") return ShowHouston();
    if (type == "promo") return ShowPromo();
    if (type == GlobalConstants::PopupTypeEffectFame || type == GlobalConstants::PopupTypeEffectFameReset)
        return ShowFame();
    ShowPopupForm<UIFormPopup>();
}

template <class T> void MainPopupTool::ShowPopupForm() {
    UIFormProxy* proxy = GetFormProxy<T>();
    // Without a proxy nothing could be shown or closed by the player, so the tool is removed at
    // once.
    if (!proxy) return _popupsManager.DestroyMainPopupTool();
    SetupUIForm<T>([this](T& form) {
        form.InitializePopup(*_parameters, _popupFinishedAction);
        IgnoreAndroidBackButton = form.IgnoreBackButton();
    });
    proxy->Show(UIFormManager::TOP_CANVAS);
}

void MainPopupTool::UpdateMessageTextFormPopup(std::string_view message) {
    // The text is copied into the lambda because the view passed in may no longer be valid when
    // the form is set up. Storing it in the parameters also makes the new text the one later
    // readers see.
    SetupUIForm<UIFormPopup>([this, message = std::string(message)](UIFormPopup& form) {
        _parameters->description = message;
        form.UpdateMessageText(*_parameters);
    });
}

bool MainPopupTool::RestartAppPopupIsActive() const {
    const UIFormPopup* form = GetForm<UIFormPopup>();
    // Only the first button counts, and case is ignored, so "Restart" matches too.
    return form && form->PopupIsActive() && !_parameters->buttons.empty() &&
           Strings::Lower(_parameters->buttons.front()->action) == "restart";
}

// ---- What the player chose

void MainPopupTool::OnPopupFinished(const UIEventArgs& args) {
    PopupChoice choice = PopupChoice::From(args);
    if (choice.DisableBlurscreen) _appViews.DisablePreloaderAndBlur();
    // Where the platform supports it, the store update replaces the button's own action. Elsewhere
    // the original action, such as opening a link, stays in force.
    if (choice.MetaType == GlobalConstants::PopupActions::OpenStoreForUpdate && PlatformHelper::IsGpgsEnabledPlatform())
        choice.Action = choice.MetaType;
    // The action runs before the tool is removed, since it still uses this tool's forms and
    // services.
    Execute(choice);
    _popupsManager.DestroyMainPopupTool();
}

void MainPopupTool::Execute(const PopupChoice& choice) {
    // The action is lowered once, so the literals below must be written in lower case. An unknown
    // action, or a link action with an empty address, does nothing, and the popup still closes.
    const std::string action = Strings::Lower(choice.Action);
    if (action == "restart") {
        zoLog::Debug(this, "Restarting application from popup");
        _signalBus.Fire(RestartAppSignal{});
    } else if (action == "url" && !choice.Url.empty()) {
        zoLog::Debug(this, "Opening url: " + choice.Url);
        _browserManager.OpenURL(choice.Url, !choice.OpenOutside);
    } else if (action == GlobalConstants::PopupActions::OpenStoreForUpdate) {
        _platformServices.StartImmediateUpdateAndroid();
    } else if (action == "openshopshowdeduvas") {
        // The promotion is closed without delay so that it does not stay over the shop that opens
        // next.
        if (UIFormProxy* promo = GetFormProxy<UIFormPromoPopUp>()) promo->CloseImmediately();
        OpenShopShowDeduvas();
    } else if (action == "openasteroidsskins") {
        if (BuilderMapView* city = _appViews.CityMapView())
            city->EnterChangeAsteroidMode().Forget();
        else
            zoLog::Error(this, "OpenAsteroidsSkins -> _appViews.CityMapView == null");
    }
}

// ---- The problem report

void MainPopupTool::ShowHouston() {
    UIFormProxy* proxy = GetFormProxy<UIFormHouston>();
    if (!proxy) return _popupsManager.DestroyMainPopupTool();
    // The back button is ignored, so the player leaves through the form's report or close event.
    IgnoreAndroidBackButton = true;
    SetupUIForm<UIFormHouston>([this](UIFormHouston& form) { SetUp(form); });
    proxy->Show(UIFormManager::TOP_CANVAS);
}

void MainPopupTool::SetUp(UIFormHouston& form) {
    Subscribe(form.ReportEvent, UIAction<>::Handler(this, &MainPopupTool::OnReport), true);
    Subscribe(form.CloseEvent, UIAction<>::Handler(this, &MainPopupTool::OnClose), true);
    const std::vector<Ref<Errors>>& errors = _parameters->errors;
    // The error list is shown only if every entry is marked notify_only; a single other entry
    // brings the default text. The test for empty is needed because all_of is true for an empty
    // list.
    if (!errors.empty() && std::ranges::all_of(errors, [](const Ref<Errors>& error) { return error->notify_only; }))
        form.InitErrors(errors);
    else
        form.InitDefaultError();
}

void MainPopupTool::OnReport(const UIEventArgs&) {
    // Standalone builds skip the restart and only compose the support message.
    if (!PlatformHelper::IsStandaloneDefine) _signalBus.Fire(RestartAppSignal{});
    _supportManager.ComposeSupportMessage(false, "", "", "", true).Forget();
    _popupsManager.DestroyMainPopupTool();
}

void MainPopupTool::OnClose(const UIEventArgs&) {
    _popupsManager.DestroyMainPopupTool();
}

// ---- Promotions

void MainPopupTool::ShowPromo() {
    UIFormProxy* proxy = GetFormProxy<UIFormPromoPopUp>();
    if (!proxy) return _popupsManager.DestroyMainPopupTool();
    SetupUIForm<UIFormPromoPopUp>([this](UIFormPromoPopUp& form) { SetUp(form); });
    MapView* view = _appViews.GetCurrentMapView();
    // The notification needs a view to be queued on. Without one the tool destroys itself.
    if (!view) return Destroy(false);
    ProjectExtentions::AddNotification(view, New<PromoFormNotification>(Ref<ToolBase>(this), Ref(proxy)));
}

void MainPopupTool::SetUp(UIFormPromoPopUp& form) {
    const auto model = New<PromoPopUpDataModel>();
    model->PopupParameters = _parameters;
    // The promotion can end in two ways: a chosen action goes through the same signal as in the
    // other popups, while the view model's close event leads to OnClose and carries out no action.
    model->OnActionQuery = _popupFinishedAction;
    model->SaleStarted = !_appGlobalState.GetSaleType().empty();
    _promoViewModel = New<FormPromoPopUpViewModel>();
    Subscribe(_promoViewModel->OnCloseEvent, UIAction<>::Handler(this, &MainPopupTool::OnClose), true);
    _promoViewModel->SetModel(model);
    form.SetViewModel(_promoViewModel);
}

// ---- Fame

void MainPopupTool::ShowFame() {
    // FameParameters dereferences fame unchecked, so this test must stay ahead of the queueing.
    if (!_parameters->fame) {
        zoLog::Error(this, "No valid fame effect params");
        return _popupsManager.DestroyMainPopupTool();
    }
    const std::string& popup = _parameters->popup_type;
    zoLog::Debug(this, "Starting to show fame effect:  popupType: " + popup +
                           ", fame: " + DictionaryUtils::ToZoJson(WriteFields(*_parameters->fame)));
    const auto type = popup == GlobalConstants::PopupTypeEffectFame ? GuiVfxEffectTypes::ShowFameEffect
                                                                    : GuiVfxEffectTypes::FameResetEffect;
    // Both callbacks hold this reference, which keeps the tool alive while the effect waits its
    // turn or plays.
    const Ref<MainPopupTool> self(this);
    const auto setUp = [self, type](IGuiVfxEffect& effect) {
        // Recording the running effect lets RemoveAllForms stop it if the tool is removed early.
        self->_runningEffect = &effect;
        self->_effectPlace = effect.EffectTransform();
        return self->FameParameters(type);
    };
    const auto completed = [self, type] {
        // A finished effect must not be stopped later, so the pointer is cleared even when the
        // tool is already closing. Only a tool that is still open asks for its removal.
        self->_runningEffect = nullptr;
        if (self->IsDestroying()) return;
        self->_popupsManager.DestroyMainPopupTool();
        zoLog::Info(self.get(), Format("Fame Effect completed: {0}", type));
    };
    ProjectExtentions::AddNotification(View(),
                                       New<GuiVfxEffectNotification>(_effectController, type, setUp, completed));
}

Ref<RefCounted> MainPopupTool::FameParameters(GuiVfxEffectTypes type) const {
    const OldNewValues& fame = *_parameters->fame;
    const std::string button = _parameters->GetFirstButtonText(GlobalConstants::DialogStrings::Ok);
    // Each effect type has its own parameter class, so the type given here must match the one that
    // was queued. Only the fame gain needs a target for its flying icons; only the reset has a
    // season title and info text.
    if (type == GuiVfxEffectTypes::ShowFameEffect) {
        auto shown = New<GuiVfxEffectController::ParametersShowFame>();
        shown->OldFame = fame.Old;
        shown->NewFame = fame.New;
        shown->TargetPosition = GetFameEffectFlyingIconsTargetPosition();
        shown->Title = _parameters->GetTitle();
        shown->ButtonText = button;
        return shown;
    }
    auto reset = New<GuiVfxEffectController::ParametersFameReset>();
    reset->OldFame = fame.Old;
    reset->NewFame = fame.New;
    reset->Title = _parameters->GetTitle();
    reset->NewSeasonTitle = _parameters->GetNewSeasonTitle();
    reset->InfoText = _parameters->GetDescription();
    reset->ButtonText = button;
    return reset;
}

Vector3 MainPopupTool::GetFameEffectFlyingIconsTargetPosition() const {
    // The tool's own view comes first and the city view is the fallback.
    const MapView* view = View() ? View() : _appViews.CityMapView();
    const auto tool = As<MainBuilderTool>(view ? view->ActiveTool() : nullptr);
    if (!tool) {
        zoLog::Error(this,
                     "GetFameEffectFlyingIconsTargetPosition -> view == null || view is not MainBuilderTool mbTool");
        // A default position is returned on failure, here and below, so the effect still plays and
        // only its icons miss their target.
        return {};
    }
    const UIFormPlayer* player = tool->GetForm<UIFormPlayer>();
    if (player && player->FameIconMarker) return player->FameIconMarker->Position();
    zoLog::Error(this, "GetFameEffectFlyingIconsTargetPosition -> formPlayer not found");
    return {};
}

} // namespace orvanta
