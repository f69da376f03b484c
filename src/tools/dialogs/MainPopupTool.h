#pragma once

#include "tools/chain/ToolBase.h"
#include "ui/forms/UIActions.h"

namespace orvanta {

class AppGlobalState;
class AppViews;
class BrowserManager;
class DODAdevizuZezoror;
class FormPromoPopUpViewModel;
class GuiVfxEffectController;
class IGuiVfxEffect;
class PopupParameters;
class PopupsManager;
class SignalBus;
class SupportManager;
class Transform;
class UIFormHouston;
class UIFormPromoPopUp;
struct PopupChoice;
struct Vector3;
enum class GuiVfxEffectTypes : int32_t;

// One popup of the server, in the form that its type names, and what its button does. PopupsManager owns the first;
// later ones lie on it as its children, and the end of any of them ends all.
class MainPopupTool : public ToolBase {
public:
    MainPopupTool(MapView* view, Ref<PopupParameters> parameters, AppGlobalState& appGlobalState, AppViews& appViews,
                  SignalBus& signalBus, BrowserManager& browserManager, PopupsManager& popupsManager,
                  SupportManager& supportManager, GuiVfxEffectController& effectController,
                  DODAdevizuZezoror& platformServices);
    ~MainPopupTool() override;

    Task<> SetupTool(CancellationToken token) override;
    bool RestartAppPopupIsActive() const;
    void UpdateMessageTextFormPopup(std::string_view message);

protected:
    void AddForm(std::string_view name) override;
    void AddAllForms() override;
    void RemoveAllForms() override;

private:
    void InitializeAndShowPopup();
    template <class T> void ShowPopupForm();
    void ShowHouston();
    void SetUp(UIFormHouston& form);
    void ShowPromo();
    void SetUp(UIFormPromoPopUp& form);
    void ShowFame();
    Ref<RefCounted> FameParameters(GuiVfxEffectTypes type) const;
    Vector3 GetFameEffectFlyingIconsTargetPosition() const;

    void OnPopupFinished(const UIEventArgs& args);
    void Execute(const PopupChoice& choice);
    void OnReport(const UIEventArgs&);
    void OnClose(const UIEventArgs&);

    Ref<PopupParameters> _parameters;
    AppGlobalState& _appGlobalState;
    AppViews& _appViews;
    SignalBus& _signalBus;
    BrowserManager& _browserManager;
    PopupsManager& _popupsManager;
    SupportManager& _supportManager;
    GuiVfxEffectController& _effectController;
    DODAdevizuZezoror& _platformServices;
    UIAction<> _popupFinishedAction; // hears of every choice
    Ref<FormPromoPopUpViewModel> _promoViewModel;
    IGuiVfxEffect* _runningEffect = nullptr; // until it is over, or its object is gone
    Handle<Transform> _effectPlace;
};

} // namespace orvanta
