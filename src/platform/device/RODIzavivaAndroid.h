#pragma once

#include "engine/base/Value.h"
#include "platform/device/RODIzaviva.h"

namespace orvanta {

class NativeBridge;
class StoreServices;

class RODIzavivaAndroid : public RODIzaviva { // with Google's store
public:
    RODIzavivaAndroid(NativeBridge& bridge, StoreServices& store) : _bridge(bridge), _store(store) {}

    void Init() override;
    void DebugMode(bool debugMode) override;
    std::string GetOdin() override;
    std::string AndroidAdvertisingId() override; // "" when he does not want to be tracked
    std::string SystemLanguage() override;
    void ComposeEmail(std::string_view to, std::string_view subject, std::string_view body, std::string_view attachment,
                      std::string_view activityTitle) override;
    void OpenReview() override { ReviewOrMarketPage().Forget(); }

    Task<bool> CheckForUpdate();
    Task<bool> StartImmediateUpdate(); // by the store, over the game: when all goes well, nobody sees its end
    void OpenMarketPage();

protected:
    virtual void InitializeInternal();

    NativeBridge& _bridge;
    StoreServices& _store;

private:
    void CallPlugin(std::string_view method, std::initializer_list<Value> arguments);
    Task<> ReviewOrMarketPage();

    bool _initialized = false;
    Value _rodIzavivaInstance; // the maker's own plug-in; none when there is none
};

class RODIzavivaRuStore : public RODIzavivaAndroid { // with another store, which has no page to fall back on
public:
    using RODIzavivaAndroid::RODIzavivaAndroid;
    void OpenReview() override { Review().Forget(); }

protected:
    void InitializeInternal() override;

private:
    Task<> Review();
};

} // namespace orvanta
