/*
 * Wraps one visual effect as a notification, so that it can be queued: the constructor only stores
 * the type and callbacks, and the effect starts when Show is called.
 */
#pragma once

#include "tools/chain/INotification.h"
#include "ui/rewards/GuiVfxEffectController.h"

namespace orvanta {

class GuiVfxEffectNotification : public INotification, public IIgnoreCheckChildTools { // an effect that waits its turn
public:
    GuiVfxEffectNotification(GuiVfxEffectController& effectController, GuiVfxEffectTypes type,
                             GuiVfxEffectController::Setup setupCallback, Callback<void()> completedCallback)
        : _effectController(&effectController)
        , _type(type)
        , _setupCallback(std::move(setupCallback))
        , _completedCallback(std::move(completedCallback)) {}

    bool CanShow() override { return true; }
    Task<> Show(Ref<ToolBase>, CancellationToken token) override {
        // The queue's token is passed on, so cancelling the notification reaches the effect.
        return _effectController->Play(_type, _setupCallback, token, _completedCallback);
    }

private:
    // A counted reference keeps the controller alive while this waits.
    Ref<GuiVfxEffectController> _effectController;
    GuiVfxEffectTypes _type;
    GuiVfxEffectController::Setup _setupCallback;
    Callback<void()> _completedCallback;
};

} // namespace orvanta
