#pragma once

#include "engine/scene/Component.h"

namespace orvanta {

class SupportDataProvider;
class SupportManager;
class SupportRequestEventArgs;
class UICamera;
class UserInfo;

// The hidden way to support: the keys L, O and Space held for four seconds, on phones four fingers for two. On the web
// the page around the game asks as well.
class SupportEventListener : public Component {
public:
    static constexpr int32_t SupportTouchCount = 4;
    static constexpr float HOT_KEYS_DELAY_SECONDS = 4, MinDelayBetweenLogSending = 5;

    void Construct(SupportManager& supportManager, UICamera& uiCamera, SupportDataProvider& supportDataProvider,
                   UserInfo& userInfo);
    void OnFrame() override;
    void OnRemoved() override;

    float waitingTime = 2; // seconds that the fingers stay down, and of the pause after a message

private:
    bool HotKeysHeldLongEnough();
    bool ShowsOrHidesGui(size_t touches);
    Task<> Compose(bool withoutDialog);
    Task<> WaitForComposeSupport(bool withoutDialog);
    void OnSupportRequest(const SupportRequestEventArgs& args);

    SupportManager* _supportManager = nullptr;
    UICamera* _uiCamera = nullptr;
    SupportDataProvider* _supportDataProvider = nullptr;
    UserInfo* _userInfo = nullptr;
    double _lastComposeCompletedAt = 0;
    std::optional<double> _firstTimeHotKeysPressed;
    bool _uiCameraActivityUpdated = false; // by the touch that still lasts
    Task<> _job;
    BOOST_DESCRIBE_CLASS(SupportEventListener, (), (waitingTime), (), ())
};

} // namespace orvanta
