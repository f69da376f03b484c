/*
 * Decides when the privacy policy dialog may appear, shows it and stores the player's consent in
 * the preferences. The notification adapter passes both of its calls on to CanShow and Show, and
 * Show writes the consent that makes CanShow answer no from then on.
 */
#include "features/settings/PrivacyPolicyHelper.h"

#include "config/ConfigConstants.h"
#include "core/log/zoLog.h"
#include "engine/base/Container.h"
#include "model/world/LibModel.h"
#include "platform/account/ZoIdWebGLLibHelper.h"
#include "platform/prefs/PlayerPrefsManager.h"
#include "tools/chain/INotification.h"
#include "tools/settings/PrivacyPolicyTool.h"

namespace orvanta {

PrivacyPolicyHelper::PrivacyPolicyHelper(Container& container, PlayerPrefsManager& playerPrefsManager,
                                         Lazy<LibModel>& libModel, Lazy<ZoIdWebGLLibHelper>& zoIdWebGLLibHelper)
    : _container(container)
    , _playerPrefsManager(playerPrefsManager)
    , _libModel(libModel)
    , _zoIdWebGLLibHelper(zoIdWebGLLibHelper) {}

bool PrivacyPolicyHelper::PrivacyPolicyAccepted() const {
    return _playerPrefsManager.HasKey(AcceptedPrefsKey);
}

void PrivacyPolicyHelper::SetPrivacyPolicyAccepted(bool accepted) {
    // Refusal deletes the key instead of storing 0, because PrivacyPolicyAccepted asks only
    // whether the key exists and would take a stored 0 for consent.
    if (accepted)
        _playerPrefsManager.SetInt(AcceptedPrefsKey, 1);
    else
        _playerPrefsManager.DeleteKey(AcceptedPrefsKey);
    _playerPrefsManager.Save();
}

bool PrivacyPolicyHelper::CanShow() const {
    return ConfigConstants::privacy_enabled != 0 && !PrivacyPolicyAccepted() && _libModel.Get().TutorialCompleted() &&
           !_zoIdWebGLLibHelper.Get().LegalDialogsDisabled();
}

// The parameters are taken by value since the coroutine can outlive the caller's arguments. The
// local Ref keeps the tool alive, so its answer can still be read after it was destroyed on
// screen.
Task<> PrivacyPolicyHelper::Show(Ref<ToolBase> parentTool, CancellationToken cancellation) {
    zoLog::Info(this, "Show Privacy Policy");
    const Ref<PrivacyPolicyTool> tool = _container.Make<PrivacyPolicyTool>();
    co_await parentTool->AddChildTool(tool);
    co_await tool->WaitDestroy(cancellation);
    if (tool->Accepted()) SetPrivacyPolicyAccepted(true); // A restart or a cancelled wait is no consent.
}

Ref<INotification> PrivacyPolicyHelper::AsNotification() {
    struct Notice : INotification {
        explicit Notice(PrivacyPolicyHelper& helper) : Helper(helper) {}
        bool CanShow() override { return Helper.CanShow(); }
        Task<> Show(Ref<ToolBase> parentTool, CancellationToken token) override {
            return Helper.Show(std::move(parentTool), std::move(token));
        }
        // A plain reference: the helper must outlive each notice it hands out.
        PrivacyPolicyHelper& Helper;
    };
    return New<Notice>(*this);
}

} // namespace orvanta
