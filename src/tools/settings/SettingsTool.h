/*
 * Declares the tool behind the settings window and the state it shares while open. ToolBase drives
 * it through the overrides, and the remaining methods largely answer events, grouped by tabs,
 * pages, options, accounts and favourite squads. They meet in one view model, while the option
 * values themselves live in DeploySettingsHelper.
 */
#pragma once

#include "tools/chain/ToolBase.h"
#include "ui/settings/FormSettingsViewModel.h"

namespace orvanta {

class AddMessageInputToolHelper;
class DeploySettingsHelper;
class UIFormSettings;
class WhatsNewHelper;
struct SocialCallbackResult;

// The settings window, from which all other windows of settings open as its children.
class SettingsTool : public ToolBase {
public:
    using TabMode = SettingsTabMode;

    SettingsTool(MapView* view, AddMessageInputToolHelper& addMessageInputToolHelper,
                 DeploySettingsHelper& deploySettingsHelper, WhatsNewHelper& whatsNewHelper);
    ~SettingsTool() override;
    void Destroy(bool stopAllJobs) override;
    void OnChildRemoved() override;

protected:
    void AddAllForms() override;

private:
    void Listen(bool listen) override;
    void SetupFormSettings(UIFormSettings& form);
    void ShowLevel();
    void ListenToPages();
    void ListenToAccounts();
    void ListenToOptions();
    FormSettingsDataModel GetFormSettingsDataModel() const;
    static std::string PlayerNameOrNone();

    // The window's close event ends the whole tool, so the save in Destroy happens on this path
    // too.
    void OnCloseEventHandler() { Destroy(false); }
    // The tabs belong to one form, so a switch only tells the view model which of them to show;
    // the data model is not built again here.
    void OnSettingsClickTabEventHandler() { _viewModel->SetupTabsVisibility(TabMode::Settings); }
    void OnFavoritesClickTabEvent() { _viewModel->SetupTabsVisibility(TabMode::Favorites); }
    void OnOptionsClickEventHandler() { _viewModel->SetupTabsVisibility(TabMode::Options); }

    void OnCouponClickEventHandler();
    void OnGraphicSettingsClickEventHandler();
    void OnChangePlayerNameClickEventHandler();
    void OnLanguageSelectClickEventHandler();
    void OnSoundSettingsClickEventHandler();
    void OnCommunityClickEventHandler();
    void OnSupportClickEventHandler();
    void OnGameVersionClickEventHandler();
    void OnPrivacyBtnClickEventHandler();
    void OnTermsOfUseBtnClickEventHandler();
    void FAQHandler();
    void OnGraphicQualityChangedSignalHandler();

    void ArmyControlChangeModeClickHandler(const UIEventArgs& args);
    void ShowHideBattleEmotionsClickHandler(const UIEventArgs& args);
    void SetupSpeciesComposeClickHandler(const UIEventArgs& args);
    void SetupChangeShipSkinClickHandler(const UIEventArgs& args);

    // Accounts (SettingsTool.Accounts.cpp)
    void FacebookFailedHandler(const SocialCallbackResult& result);
    void FacebookInitializedHandler();
    void GoogleFailedHandler(const SocialCallbackResult& result);
    void GoogleInitializedHandler();
    void SwaFailedHandler(const SocialCallbackResult& result);
    void SwaInitializedHandler();
    void UpdateSocialState();
    void OnZoIdClickEvent();
    void FacebookClickHandler();
    void GooglePlusClickHandler();
    // The event needs a plain handler, while the sign-in is a coroutine. This starts it and drops
    // the task, so nothing waits for its end.
    void SignInWithAppleEventHandler() { SignInWithApple().Forget(); }
    Task<> SignInWithApple();
    Task<> Disconnected(Task<bool> disconnect);
    void OnDeleteAccountClickEventHandler();
    void CheckDeletionWord(const std::string& typed);
    void DeleteAccountConfirmationDialog();
    void DeleteAccount();

    void NeedSquadsUpdateEventHandler() { UpdateFavoriteSquads().Forget(); }
    Task<> UpdateFavoriteSquads();
    void OnSquadButtonMenuPressed(UIFavoriteSquadMVVMWidget& row);
    void OnUIMenuButtonsClickEventHandler(const UIEventArgs& args);
    void ShowOurSquad();
    void ShowSquad(int32_t id);

    // The helpers are borrowed, not owned, and must outlive the tool.
    AddMessageInputToolHelper& _addMessageInputToolHelper;
    DeploySettingsHelper& _deploySettingsHelper;
    WhatsNewHelper& _whatsNewHelper;
    // Null until SetupFormSettings has run. Handlers of its own events may use it unchecked, since
    // they are subscribed on that object; handlers wired in Listen need a check.
    Ref<FormSettingsViewModel> _viewModel;
    Task<> _composeTask; // A support message is being prepared.
};

} // namespace orvanta
