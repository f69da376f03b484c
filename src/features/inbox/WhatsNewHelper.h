#pragma once

#include "engine/base/tasks/Task.h"

namespace orvanta {

class EngineerData;
class LocaleManager;
class PlayerPrefsManager;
class SignalBus;
class TavikHolder;
class ToolBase;

// What a release brings, told by the engineer. The maker writes it into the key-value store, one public entry for each
// release; the player's own entries remember what he has read.
class WhatsNewHelper {
public:
    enum class VersionState : int32_t { Available = 0, Announcement = 1 };
    struct VersionInfo {
        VersionState State{};
        std::string Text;
        int32_t NewsNumber = 0; // the release
    };
    static constexpr std::string_view WHATS_NEWS_FORMAT_KEY = "{0}_{1}_whatsnew_{2}",
                                      LAST_VIEWED_TAVIK_NEWS_KEY = "wn_tavik_viewed",
                                      LAST_VIEWED_TAVIK_ANNOUNCEMENT_KEY = "wn_announcement_tavik_viewed";
    static constexpr float DELAY_BEFORE_SHOW_WHATS_NEW = 2; // seconds
    static inline bool LooksForNews = true;                 // Journeys may begin without any.

    WhatsNewHelper(SignalBus& signalBus, TavikHolder& tavik, PlayerPrefsManager& prefs, LocaleManager& localeManager);
    ~WhatsNewHelper();

    Task<> Init(CancellationToken token);
    bool NeedShow() const { return !WhatsNewsInfo.empty(); }
    Task<> StartShowWhatsNew(Ref<ToolBase> targetTool, CancellationToken token);
    Task<> ShowCurrentVersionInfo(Ref<ToolBase> targetTool, CancellationToken token);
    Task<std::string> GetWhatsNewTextByNumber(int32_t number, CancellationToken token); // "" when there is none

    // Which of these releases the player has not read about: all up to the current one, and the next to come.
    static std::vector<VersionInfo> NotSeen(std::vector<int32_t> releases, int32_t current, int32_t lastViewed,
                                            int32_t lastAnnounced);

    std::vector<VersionInfo> WhatsNewsInfo; // in the order in which they show

private:
    static std::string KeyOf(std::string_view number);
    Task<> Fill(CancellationToken token);
    Task<std::vector<int32_t>> Releases(CancellationToken token);
    Ref<EngineerData> CreateEngineerData(const VersionInfo& news);
    void OnMessageDisplayed(const std::string& messageId);
    Task<> SaveViewed(VersionInfo news);
    void Forget() { WhatsNewsInfo.clear(); }

    SignalBus& _signalBus;
    TavikHolder& _tavik;
    PlayerPrefsManager& _prefs;
    LocaleManager& _localeManager;
};

} // namespace orvanta
