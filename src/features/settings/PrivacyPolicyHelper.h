#pragma once

#include "engine/base/tasks/Task.h"

namespace orvanta {

class INotification;
class LibModel;
class PlayerPrefsManager;
class ToolBase;
class ZoIdWebGLLibHelper;

class PrivacyPolicyHelper { // The player is shown the privacy policy once, after the tutorial.
public:
    static constexpr std::string_view AcceptedPrefsKey = "privacy_policy_accepted"; // Its presence is the consent.

    PrivacyPolicyHelper(Container& container, PlayerPrefsManager& playerPrefsManager, Lazy<LibModel>& libModel,
                        Lazy<ZoIdWebGLLibHelper>& zoIdWebGLLibHelper);

    bool PrivacyPolicyAccepted() const;
    void SetPrivacyPolicyAccepted(bool accepted);
    bool CanShow() const;
    Task<> Show(Ref<ToolBase> parentTool, CancellationToken cancellation);
    Ref<INotification> AsNotification(); // for the queue of the home base

private:
    Container& _container;
    PlayerPrefsManager& _playerPrefsManager;
    Lazy<LibModel>& _libModel;
    Lazy<ZoIdWebGLLibHelper>& _zoIdWebGLLibHelper;
};

} // namespace orvanta
