/*
 * Declares a modal tool that holds the accounts on offer and hands the chosen one to the deep link
 * helper and the analytics.
 */
#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

class AnalyticsEvents;
class GameDeepLinkProcessorHelpers;
class UserData;
class UIFormAccountSelect;

class AccountSelectTool : public ToolBase { // The player chooses with which of his accounts he goes on.
public:
    AccountSelectTool(MapView* view, std::vector<Ref<UserData>> otherAccounts,
                      GameDeepLinkProcessorHelpers& gameDeepLinkProcessorHelpers, AnalyticsEvents& analyticsEvents);
    ~AccountSelectTool() override;
    Task<> SetupTool(CancellationToken token) override;

protected:
    void AddAllForms() override;

private:
    void SetupForm(UIFormAccountSelect& form);
    void ChangeAccountHandler(const UIEventArgs& args);
    void ChangeTo(const UserData& account);
    void CloseFormHandler();

    std::vector<Ref<UserData>> _otherAccounts;
    // Both helpers are references that the tool does not own, so they must live longer than it
    // does.
    GameDeepLinkProcessorHelpers& _gameDeepLinkProcessorHelpers;
    AnalyticsEvents& _analyticsEvents;
    bool _idChanged = false;
};

} // namespace orvanta
