/*
 * Picks the store of preferences that suits the platform and hands it to the manager, which owns
 * it from then on. The constructor with a container makes the store and passes it to the other
 * constructor, which takes a ready one, so a test can bring its own.
 */
#include "platform/prefs/PlayerPrefsManager.h"

#include "core/io/ProtocolCipher.h"
#include "core/settings/PlatformHelper.h"
#include "engine/base/Container.h"
#include "platform/account/MailRuHelper.h"
#include "platform/prefs/EncryptedPrefs.h"
#include "platform/prefs/Prefs.h"
#include "platform/social/Steam.h"

namespace orvanta {

static std::unique_ptr<PlayerPrefsBase> MakeStore(Container& container) {
    auto& cipher = container.Get<ProtocolCipher>();
    auto& mailRu = container.Get<MailRuHelper>();
    auto& steam = container.Get<Steam>();
    const bool isDesktop = PlatformHelper::IsSteam() || PlatformHelper::IsMailRu() ||
                           PlatformHelper::IsWsaStandaloneOrEditor() || PlatformHelper::IsStandaloneDefine;
    if (!isDesktop) return std::make_unique<Prefs>(cipher, mailRu, steam);
    // The encrypted store reads its file while it is being made.
    return std::make_unique<EncryptedPrefs>(cipher, mailRu, steam, container.Get<LoggerOf<EncryptedPrefs>>());
}

PlayerPrefsManager::PlayerPrefsManager(LoggerOf<PlayerPrefsManager>& logger, Container& container)
    : PlayerPrefsManager(logger, MakeStore(container)) {}

PlayerPrefsManager::PlayerPrefsManager(LoggerOf<PlayerPrefsManager>& logger, std::unique_ptr<PlayerPrefsBase>&& prefs)
    : _logger(logger)
    , _prefs(std::move(prefs)) {}

PlayerPrefsManager::~PlayerPrefsManager() = default;

void PlayerPrefsManager::DeleteAllAndSave() {
    try {
        // This clears the store in memory; without the Save after it the old values would be back
        // at the next start.
        DeleteAll();
        Save();
    } catch (...) {
        _logger.Write(LogLevel::Error, "Failed to DeleteAllAndSave", std::current_exception());
    }
}

// Nothing here refers to this object: it is there for what its construction does at the start of
// the program.
static const RegisteredService<PlayerPrefsManager> service;

} // namespace orvanta
