#pragma once

#include "engine/base/Event.h"
#include "engine/scene/Component.h"

namespace orvanta {

class AttributionService;

// What the attribution service found out, for whoever asks: which campaign or link brought the player here. Comes at
// any time, so the last data is kept for those who subscribe later.
class AppsFlyerCallbackReceiver : public Component {
public:
    using Data = Ref<Dictionary>;

    ~AppsFlyerCallbackReceiver() override;
    void Listen(AttributionService& service);

    inline static Data LastConversionData, LastAppAttributionData; // none until they have come
    inline static Event<const Data&> ConversionDataSuccess, AppOpenAttribution;
    inline static Event<const std::string&> ConversionDataFail, AppOpenAttributionFailure; // with the error
    inline static Event<const std::string&> InviteLinkGenerated, OpenStoreLinkGenerated;   // with the link
    inline static Event<const std::string&> InviteLinkGeneratedFailure;

    void onConversionDataSuccess(const std::string& conversionData);
    void onConversionDataFail(const std::string& error);
    void onAppOpenAttribution(const std::string& attributionData);
    void onAppOpenAttributionFailure(const std::string& error);
    void onInviteLinkGenerated(const std::string& link);
    void onInviteLinkGeneratedFailure(const std::string& error);
    void onOpenStoreLinkGenerated(const std::string& link);

private:
    void OnCallback(std::string name, std::string text);
    void Take(const std::string& text, Data& last, Event<const Data&>& arrived);
    AttributionService* _service = nullptr;
    BOOST_DESCRIBE_CLASS(AppsFlyerCallbackReceiver, (Component), (), (), ())
};

} // namespace orvanta
