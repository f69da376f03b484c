#pragma once

#include "sync/queue/ActionEventListener.h"
#include "tools/chain/ToolBase.h"

namespace orvanta {

class ActionBase;
class ChangeNameAction;
class UIFormLoginInput;
class ZoIdWebGLLibHelper;

// Asks the player for his first name or for another one. The server decides, and after a success the game starts
// again with the new name as soon as the window closes.
class LoginInputTool : public ToolBase {
public:
    LoginInputTool(MapView* view, ZoIdWebGLLibHelper& zoIdWebGLLibHelper);
    void Destroy(bool stopAllJobs) override;
    void BackHandler() override;

protected:
    void AddAllForms() override;

private:
    enum class ResponseState { Success, Error, Cancelled };
    struct LoginResult {
        ResponseState State = ResponseState::Cancelled;
        std::string ErrorMessage, CheckedLogin;
        std::string GetLocalizedError() const;
    };
    struct ContainsNameRequest { // what the route for suggestions gets and gives
        std::string uid, name, result, locale;
        BOOST_DESCRIBE_CLASS(ContainsNameRequest, (), (uid, name, result, locale), (), ())
    };

    void Listen(bool listen) override;
    void SetupForm(UIFormLoginInput& form);
    void OnResourcesChanged();
    void OnOkHandler(const UIEventArgs& args);
    void CloseHandler() { Destroy(false); }
    void SendInputStartedStatistic();
    void GenerateNewNameEventHandler() { GenerateNewName().Forget(); }
    void RefreshRenameCost(UIFormLoginInput& form);

    Task<> CheckAndShowResult(std::string login);
    Task<LoginResult> CheckLoginAsync(std::string login);
    Task<LoginResult> AskServer(Ref<ChangeNameAction> action, std::string login, CancellationToken token);
    void CancelCheckLogin() { _checkLogin.Cancel(); }
    void RollbackActionChangesSilently(const ActionBase& action);
    void ProcessResponseResult(const LoginResult& result);
    void OnLoginCancel(UIFormLoginInput& form, std::string_view login);
    Task<> GenerateNewName();

    ZoIdWebGLLibHelper& _zoIdWebGLLibHelper;
    RunSlot _checkLogin, _regenerateName;
    bool _successLogin = false, _inputStarted = false;
};

} // namespace orvanta
