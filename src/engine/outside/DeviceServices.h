// Small services of the device: sharing, the store, haptics, a web page over the game.
#pragma once

#include "engine/base/Callback.h"
#include "engine/base/Event.h"
#include "engine/base/Ref.h"
#include "engine/base/tasks/Task.h"

namespace orvanta {

struct ShareResult {
    std::string Result, SelectedApp;
};

class ShareSheet {
public:
    virtual ~ShareSheet() = default;
    virtual Task<ShareResult> Share(std::string text) = 0; // ends when the sheet closes, also by cancelling
};

struct StoreAnswer {
    int32_t Code = 0; // 0 = no error
    std::string Name, Description;
};

class StoreServices {
public:
    virtual ~StoreServices() = default;
    virtual Task<StoreAnswer> RequestReview() = 0;
    virtual Task<StoreAnswer> LaunchReview() = 0; // after a request that succeeded
    virtual Task<StoreAnswer> CheckForUpdate() = 0;
    virtual Task<StoreAnswer> StartImmediateUpdate() = 0;
};

class Haptics {
public:
    virtual ~Haptics() = default;
    virtual void Notification(int32_t kind) = 0; // success, warning, error
    virtual void Impact(int32_t kind) = 0;       // light, medium, heavy
    virtual void Selection() = 0;
};

class InAppWebView : public RefCounted { // one page over the game
public:
    Event<> PageFinished;
    Event<std::string> MessageReceived;
    Callback<bool()> ShouldClose; // the player wants to close it; true allows it
    virtual void SetFrame(int32_t x, int32_t y, int32_t width, int32_t height) = 0; // pixels from the top left
    virtual void HideToolbar() = 0;
    virtual void Load(std::string_view address) = 0;
    virtual void Show(float fadeSeconds) = 0;
    virtual void Hide(float fadeSeconds, Callback<void()> hidden) = 0;
    virtual void Destroy() = 0;
};

class InAppWebViews {
public:
    virtual ~InAppWebViews() = default;
    virtual Ref<InAppWebView> Create() = 0;
};

} // namespace orvanta
