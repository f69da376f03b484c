#pragma once

#include "engine/base/Value.h"
#include "platform/device/RODIzaviva.h"

namespace orvanta {

class NativeBridge;
class StoreServices;

// Serves phones with Google's store.
class RODIzavivaAndroid : public RODIzaviva {
public:
    RODIzavivaAndroid(NativeBridge& bridge, StoreServices& store) : _bridge(bridge), _store(store) {}

    void Init() override;
    void DebugMode(bool debugMode) override;
    std::string GetOdin() override;
    // Gives "" when the player does not want to be tracked.
    std::string AndroidAdvertisingId() override;
    std::string SystemLanguage() override;
    void ComposeEmail(std::string_view to, std::string_view subject, std::string_view body, std::string_view attachment,
                      std::string_view activityTitle) override;
    void OpenReview() override { ReviewOrMarketPage().Forget(); }

    Task<bool> CheckForUpdate();
    // The store updates over the game, and when all goes well, nobody sees its end.
    Task<bool> StartImmediateUpdate();
    void OpenMarketPage();

protected:
    virtual void InitializeInternal();

    NativeBridge& _bridge;
    StoreServices& _store;

private:
    void CallPlugin(std::string_view method, std::initializer_list<Value> arguments);
    Task<> ReviewOrMarketPage();

    bool _initialized = false;
    // Is the maker's own plug-in, or none when there is none.
    Value _rodIzavivaInstance;
};

// Serves phones with another store, which has no page to fall back on.
class RODIzavivaRuStore : public RODIzavivaAndroid {
public:
    using RODIzavivaAndroid::RODIzavivaAndroid;
    void OpenReview() override { Review().Forget(); }

protected:
    void InitializeInternal() override;

private:
    Task<> Review();
};

} // namespace orvanta
