// The statistics of a client for tests: everything up to its doors, where it notes what leaves.
#pragma once

#include "config/FirebaseWrapper.h"
#include "core/settings/BuildSettingsAsset.h"
#include "debug/benchmarks/AppLoadingProfiler.h"
#include "engine/base/Container.h"
#include "engine/outside/LocalServices.h"
#include "localisation/TestLocale.h"
#include "model/rules/RequestHelper.h"
#include "net/hub/HalvexGame.h"
#include "net/hub/HalvexSafeHub.h"
#include "platform/AnalyticsEvents.h"
#include "platform/account/UIDHelper.h"
#include "platform/account/UserInfo.h"
#include "platform/account/ZoIdWebGLLib.h"
#include "platform/account/ZoIdWebGLLibHelper.h"
#include "platform/device/DODAdevizuZezoror.h"
#include "platform/statistics/AnalyticsEventSender.h"
#include "platform/statistics/AnalyticsHelpers.h"
#include "platform/statistics/StatSender.h"
#include "platform/statistics/StatSenderTransport.h"

namespace orvanta {

// The part that both ways of building share. The caller binds what differs between them: the
// attribution service, the social network, the locale manager and the global state.
inline void BindStatisticsUpToTheDoors(Container& container) {
    container.Bind<RODIzaviva>();
    container.Bind<DODAdevizuZezoror>();
    container.Bind<UIDHelper>();
    container.Bind<UserInfo>();
    // Static, so it is made at the first call, serves the containers of the whole process and
    // outlives those that a test creates and drops.
    static LocalHostPage page{std::string(ZoIdWebGLLib::NotWorkingOnThisPlatform)};
    container.Bind<HostPage>().Instance(page);
    container.Bind<ZoIdWebGLLib>();
    container.Bind<AnalyticsHelpers>();
    container.Bind<HalvexGame>();
    container.Bind<HalvexSafeHub>();
    container.Bind<RequestHelper>();
    container.Bind<StatSenderTransport>();
    // Bound under its interface, so it is found by those who ask for an IAnalyticsEventsSender.
    container.Bind<AnalyticsEventSender>().As<IAnalyticsEventsSender>();
    container.Bind<AnalyticsEvents>();
    container.Bind<StatSender>();
}

// For tests of others, with a container of their own: it has the settings, preferences and launch options already.
inline void BindStatistics(Container& container) {
    // These are the plain local services, which write nothing into a list; a test that wants to
    // read what was told needs TestStatistics instead.
    container.Bind<AppGlobalState>();
    container.Bind<ZoIdWebGLLibHelper>();
    container.Bind<LocaleManager>();
    container.Bind<LocalAttributionService>().As<AttributionService>();
    container.Bind<LocalSocialNetwork>().As<SocialNetwork>();
    BindStatisticsUpToTheDoors(container);
}

class TestStatistics {
public:
    // The locale is used by reference throughout and has to outlive this object.
    explicit TestStatistics(TestLocale& locale) {
        container.Bind<TestLocale>().Instance(locale);
        container.Bind<PlayerPrefsManager>().Instance(locale.prefs);
        container.Bind<MailRuHelper>().Instance(locale.mailRu);
        container.Bind<Steam>().Instance(locale.steam);
        container.Bind<LocaleManager>().Instance(locale.manager);
        container.Bind<SignalBus>().Instance(locale.game.signals);
        container.Bind<ProtocolCryptAsyncHelper>().Instance(locale.game.crypt);
        container.Bind<ICompressHelper>().Instance(locale.game.gzip);
        container.Bind<AppGlobalState>().Instance(locale.game.state);
        container.Bind<LaunchOptions>().Instance(locale.game.options);
        container.Bind<LibModel>().Instance(locale.game.model);
        container.Bind<BuildSettingsAsset>().Instance(settings);
        container.Bind<AppLoadingProfiler>();
        container.Bind<AttributionService>().Instance(attribution);
        container.Bind<SocialNetwork>().Instance(socialNetwork);
        BindStatisticsUpToTheDoors(container);
        settings.versionNumber = 7;
        locale.game.options.BuildSettings = &settings;
        // Nobody hears what leaves at once.
        locale.game.options.ForcedServerUrl = "http://127.0.0.1:1";
        // Firebase and the sender are also reached through static holders, past the container. The
        // sender comes last because resolving it needs the bindings above.
        FirebaseHolder::Analytics = &analytics;
        FirebaseHolder::AppInitialized = true;
        StaticDependenciesHolder::StatSender = Sender();
    }
    // Runs before the members are destroyed, so the holders never point at an analytics service or
    // a sender that is gone.
    ~TestStatistics() {
        StaticDependenciesHolder::StatSender.Clear();
        FirebaseHolder::Analytics = nullptr;
        FirebaseHolder::AppInitialized = false;
    }

    StatSender& Sender() { return container.Get<StatSender>(); }
    StatSenderTransport& Transport() { return container.Get<StatSenderTransport>(); }

    // What was told since the last call: "event name=value ..." of the services outside, "section/type/subtype/name
    // value data" of the next batch.
    std::vector<std::string> Take() {
        // Both sources are emptied, so a second call in a row returns nothing, and stats taken
        // here will not be sent with a later batch. Generic events collected so far are dropped
        // along the way. Lines of the outside services come first, whatever the order of sending.
        std::vector<std::string> taken = std::exchange(told, {});
        for (const Stat& stat : Transport().GetAndClearCollectedStats().Stats) {
            // Null shows as "-" and empty as nothing: section "test", type "", null subtype, name
            // "batch", value 12 and data "a secret" give "test//-/batch 12 a secret". Null data
            // shows as "none".
            taken.push_back(Format("{0}/{1}/{2}/{3} {4} {5}", stat.Section.value_or("-"), stat.Type.value_or("-"),
                                   stat.Subtype.value_or("-"), stat.Name.value_or("-"), stat.Value,
                                   stat.Data.value_or("none")));
        }
        return taken;
    }

    struct Attribution : LocalAttributionService {
        explicit Attribution(std::vector<std::string>& told) : told(told) {}
        void LogEvent(std::string_view name, const Dictionary& texts) override {
            std::string line(name);
            for (const auto& [key, text] : texts) line += " " + key + "=" + text.ToText();
            told.push_back(line);
        }
        std::vector<std::string>& told;
    };
    struct Network : LocalSocialNetwork {
        explicit Network(std::vector<std::string>& told) : told(told) {}
        // A test can set isThere to false to play a network that has not been initialized.
        bool IsInitialized() const override { return isThere; }
        void LogAppEvent(std::string_view name, std::optional<float> value, Ref<Dictionary> parameters) override {
            // A missing value or missing parameters show as "-": test_told with 12 and no
            // parameters gives "test_told 12 -".
            told.push_back(Format("{0} {1} {2}", name, value ? Format("{0}", *value) : "-",
                                  parameters ? Json::Write(parameters) : "-"));
        }
        std::vector<std::string>& told;
        bool isThere = true;
    };
    struct Analytics : LocalAnalyticsService {
        explicit Analytics(std::vector<std::string>& told) : told(told) {}
        void LogEvent(std::string_view name, const std::vector<AnalyticsParameter>& parameters) override {
            std::string line(name);
            for (const auto& [key, value] : parameters) {
                // What is not a string is read as int64_t; std::get throws if the variant holds
                // anything else.
                const std::string* text = std::get_if<std::string>(&value);
                line += " " + key + "=" + (text ? *text : std::to_string(std::get<int64_t>(value)));
            }
            told.push_back(line);
        }
        std::vector<std::string>& told;
    };

    // Stands before the three services because they keep a reference to it.
    std::vector<std::string> told;
    Attribution attribution{told};
    Network socialNetwork{told};
    Analytics analytics{told};
    BuildSettingsAsset& settings = NewObject<BuildSettingsAsset>();
    // Declared last and so destroyed first, while the instances bound into it from this object
    // still exist.
    Container container;
};

} // namespace orvanta
