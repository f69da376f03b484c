/*
 * Brings saved base layouts to the current form in numbered steps and keeps the number of the last
 * finished step in the preferences. Run reads that number and calls Migrate for the next one until
 * the highest is reached. Migrate stores the new number after its step has ended without exception
 * or cancellation, so a broken step runs again next time and must bear the repetition. The first
 * step rewrites old local texts into slots of the user, the second moves those slots to the remote
 * store.
 */
#include "platform/prefs/MigrationService.h"

#include "core/log/zoLog.h"
#include "engine/base/text/Json.h"
#include "features/layouts/BaseEditorHelper.h"
#include "net/storage/Tavik.h"
#include "net/storage/TavikHolder.h"
#include "platform/account/UserInfo.h"
#include "platform/prefs/PlayerPrefsManager.h"

namespace orvanta {

namespace {

const std::string versionKey = "migration_version";
const std::string layoutKey = "base_editor_state"; // of the only layout that the oldest builds had

// The parts follow each other without a separator: user "pilot" and suffix "sw" give
// "pilotbase_editor_statesw".
std::string PerUserKey(MigrationService& service, std::string_view suffix) {
    return service.UserInfo.userName() + layoutKey + std::string(suffix);
}

// One layout for building and one for squad wars become the second of three each.
class BaseEditorOldMigration : public MigrationBase {
public:
    // Not a coroutine: the work is done when the call returns, and an exception leaves at the call
    // itself, which lies inside Migrate's try.
    Task<> Run(MigrationService& service, CancellationToken) override {
        // Building goes first. If it takes its text from the name without a user, Convert empties
        // that name, and squad wars can't take the same layout again.
        Convert(service, "", "Builder2");
        Convert(service, "sw", "SquadWar2");
        return {};
    }

private:
    static void Convert(MigrationService& service, std::string_view suffix, std::string_view slot) {
        PlayerPrefsManager& prefs = service.PlayerPrefsManager;
        std::string text = prefs.GetString(PerUserKey(service, suffix));
        if (text.empty()) text = prefs.GetString(layoutKey);
        if (text.empty()) return;
        Ref<Dictionary> layout;
        try {
            layout = ReadOld(text, suffix);
        } catch (const std::exception& error) {
            zoLog::Error("MigrationService",
                         "Error during editor saved state deserialization. e.Message = " + std::string(error.what()));
        }
        // A text that can't be read is skipped without failing the step: the version still rises,
        // and the text stays where it was.
        if (!layout) return;
        const Ref<Dictionary> record = New<Dictionary>();
        record->Set(layoutKey, layout);
        // These outer flags are fixed; the flags of the old record go into the layout inside.
        record->Set("is_active", false);
        record->Set("has_removed_items", true);
        prefs.SetString(layoutKey, "");
        // The emptied old name and the new slot reach the disk with the same Save.
        prefs.SetString(PerUserKey(service, slot), Json::Write(record));
        prefs.Save();
    }

    static Ref<Dictionary> ReadOld(const std::string& text, std::string_view suffix) {
        const Value tree = Json::Read(text);
        const Dictionary* old = tree.AsDictionary();
        // JSON that is no object gives null, which Convert skips without a log line; malformed
        // text throws and is logged there.
        if (!old) return nullptr;
        // The default counts for an absent key alone; a stored false stays false.
        const auto flag = [old](std::string_view key, bool missing) {
            const Value* value = old->Find(key);
            return value ? value->ToBool() : missing;
        };
        const Value* lastId = old->Find("last_id");
        const Ref<Dictionary> layout = New<Dictionary>();
        layout->Set("Map", Value());
        // The old map is carried over as text, while "Map" itself is left null.
        layout->Set("MapStr", (*old)[layoutKey].ToText());
        layout->Set("LastId", lastId ? lastId->ToInt() : 0);
        layout->Set("HasRemovedItems", flag("has_removed_items", true));
        layout->Set("IsActive", flag("is_active", false));
        layout->Set("Key", suffix);
        layout->Set("State", 0);
        layout->Set("Screenshot", (*old)["screenshot_key"].ToText());
        return layout;
    }
};

// Layouts move to the player's remote store. What is there already stays, and so does its local copy.
class BaseEditorMigration : public MigrationBase {
public:
    Task<> Run(MigrationService& service, CancellationToken token) override {
        PlayerPrefsManager& prefs = service.PlayerPrefsManager;
        // Leads from the remote key to the local key.
        OrderedMap<std::string, std::string> pending;
        for (const std::string& slot : BaseEditorHelper::GetLayoutKeys()) {
            const std::string shared = layoutKey + slot, own = PerUserKey(service, slot);
            // The user's own copy wins over the one without a user. Both go to the same remote
            // key, so one of them at most is pending for a slot.
            if (prefs.HasKey(own)) {
                pending.Set(shared, own);
            } else if (prefs.HasKey(shared)) {
                pending.Set(shared, shared);
            }
        }
        if (pending.Count() == 0) co_return;
        Tavik& store = service.TavikHolder.GetTavik();
        for (const auto& entry : co_await store.ListKeys<std::string>(layoutKey, false, false, token)) {
            // A remote entry with the text "null" counts as free and is overwritten.
            if (entry.Data != "null") pending.Remove(entry.Key);
        }
        // A cancel during the listing ends here, before anything is written.
        if (token.IsCancelled() || pending.Count() == 0) co_return;
        zoLog::Info("MigrationService", "Start migrate base editor");
        for (const auto& [remote, local] : pending) {
            co_await store.CreateOrUpdateKey<std::string>(remote, prefs.GetString(local), -1, token);
            if (token.IsCancelled()) co_return;
            // The local copy goes after the remote write has returned, and each removal is saved
            // at once. If the third of four writes throws, two layouts have moved and two are
            // still local for the next run.
            prefs.DeleteKey(local);
            prefs.Save();
        }
        zoLog::Info("MigrationService", "End migrate base editor");
    }
};

} // namespace

MigrationService::MigrationService(orvanta::TavikHolder& tavikHolder, orvanta::PlayerPrefsManager& playerPrefsManager,
                                   orvanta::UserInfo& userInfo)
    : TavikHolder(tavikHolder)
    , PlayerPrefsManager(playerPrefsManager)
    , UserInfo(userInfo) {
    // The number is the version reached after the step. The numbers must have no gaps, since Run
    // goes up by one and Migrate looks each up with at.
    _migrations[1] = std::make_unique<BaseEditorOldMigration>();
    _migrations[2] = std::make_unique<BaseEditorMigration>();
}

MigrationService::~MigrationService() = default;

bool MigrationService::HasAnyMigration() {
    return PlayerPrefsManager.HasKey(versionKey);
}

Task<> MigrationService::Run(CancellationToken cancellationToken) {
    const int32_t maxVersion = _migrations.rbegin()->first;
    int32_t version = PlayerPrefsManager.GetInt(versionKey);
    if (version >= maxVersion) co_return zoLog::Info(this, "No migrations");
    zoLog::Info(this, "Start migrate");
    // Without a stored version GetInt gives 0: steps 1 and 2 run, and the loop ends at 2. A step
    // that returns false ends it early and leaves the later ones for the next run.
    while (version < maxVersion && co_await Migrate(version + 1, cancellationToken)) {
        version = PlayerPrefsManager.GetInt(versionKey);
    }
    zoLog::Info(this, "End migrate");
}

Task<bool> MigrationService::Migrate(int32_t version, CancellationToken cancellationToken) {
    try {
        // The lookup is inside the try as well, so a missing step is logged and ends the run.
        co_await _migrations.at(version)->Run(*this, cancellationToken);
    } catch (const std::exception& error) {
        zoLog::Error(this, error.what());
        co_return false;
    }
    // A cancelled step may return normally, as the second one does, so the token decides whether
    // it counts as done.
    if (cancellationToken.IsCancelled()) co_return false;
    PlayerPrefsManager.SetInt(versionKey, version);
    PlayerPrefsManager.Save();
    co_return true;
}

} // namespace orvanta
