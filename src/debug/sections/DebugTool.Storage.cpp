/*
 * Fills three parts of the debug menus: timed writes of long strings to the preferences, removal
 * of the saved base layouts, and switching of A/B test keys. The longer work runs in coroutines
 * released with Forget, so a press returns before that work is done. A timed write gets its text,
 * lets a frame pass, writes under one test key, reports the time and deletes the key. The test
 * groups keep their state in Holder::AbTestHelper, which the check boxes change directly.
 */
#include "debug/console/DebugTool.h"
#include "app/managers/MessagesManager.h"
#include "config/AbTestHelper.h"
#include "config/FirebaseWrapper.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "debug/console/DebugHelper.h"
#include "debug/console/DebugMenu.h"
#include "debug/console/Diagnostics.h"
#include "engine/base/Container.h"
#include "engine/base/DateTime.h"
#include "engine/base/tasks/Frame.h"
#include "engine/base/text/Format.h"
#include "engine/scene/Resources.h"
#include "engine/scene/TextAsset.h"
#include "features/layouts/BaseEditorHelper.h"
#include "net/storage/TavikHolder.h"
#include "net/storage/TavikPrefsProvider.h"
#include "platform/prefs/PlayerPrefsManager.h"

namespace orvanta {

// ---- How long a large write holds up the game

static constexpr std::string_view TestKey = "test_save_long_string";
static constexpr std::string_view RecordedRequest = "Tests/test_request_battle_end";

// Repeats a pattern of 33 characters 1000 times, so the write is timed with 33,000 characters.
static Task<std::string> GenericLongString(Ref<DebugTool> tool) {
    constexpr std::string_view pattern = "Hi, i am a long string! Ha-ha-ha!";
    constexpr int32_t times = 1000;
    tool->ShowMessage(Format("Generic string (\"{0}\" * {1})...", pattern, times));
    co_await Frame::Next();
    std::string text;
    for (int32_t index = 0; index < times; ++index) text += pattern;
    co_return text;
}

static Task<std::string> GetTextFromFileResources(Ref<DebugTool> tool, std::string file) {
    tool->ShowMessage("Get string (" + file + ")...");
    co_await Frame::Next();
    const TextAsset* asset = Resources::Load<TextAsset>(file);
    // A missing asset is reported here and then becomes an empty string, at which
    // TestSaveLongString stops before it writes.
    if (!asset) tool->ShowMessage(file + " not found!", MessageDetailsType::Critical);
    co_return asset ? std::string(asset->Text()) : "";
}

enum class WriteAs : uint8_t { Plain, Encrypted };

static Task<> TestSaveLongString(Ref<DebugTool> tool, WriteAs how, std::string file) {
    const std::string text =
        file.empty() ? co_await GenericLongString(tool) : co_await GetTextFromFileResources(tool, file);
    if (text.empty()) co_return;
    tool->ShowMessage("Saving start...");
    // The message is drawn meanwhile.
    co_await Frame::Next();
    PlayerPrefsManager& prefs = *Holder::StoredPrefsManager;
    // The watch starts once the text is ready and the frame has passed, so neither making nor
    // loading the text counts.
    const auto watch = New<DiagnosticsWatcher>("preferences");
    watch->Start();
    // The time is read before the key is deleted, so the removal is not measured. The encrypted
    // write gets a copy of this as its callback; the copy holds the tool and the watch by value,
    // so both live on even if the coroutine has already ended.
    const auto tell = [tool, watch, &prefs](std::string_view format) {
        tool->ShowMessage(Format(format, watch->Elapsed().TotalMilliseconds()));
        prefs.DeleteKey(TestKey);
    };
    if (how == WriteAs::Encrypted) {
        prefs.SetStringEncrypted(TestKey, text, [tell] { tell("Save long string encrypted completed, {0} ms"); });
    } else {
        prefs.SetString(TestKey, text);
        tell("Save long string completed, {0} ms");
    }
}

void DebugTool::AddStorageMenu() {
    // The buttons keep the file as a view, which works because it is empty or points to a
    // constant. The press makes a string of it, so that the coroutine owns its name.
    const auto add = [this](std::string label, WriteAs how, std::string_view file) {
        AddButton(DebugMenu::StorageMenu, std::move(label),
                  [this, how, file] { TestSaveLongString(this, how, std::string(file)).Forget(); });
    };
    add("Save long string encrypted", WriteAs::Encrypted, {});
    add("Save long string", WriteAs::Plain, {});
    add("Save real request battle end with battle log encrypted", WriteAs::Encrypted, RecordedRequest);
    add("Save real request battle end with battle log", WriteAs::Plain, RecordedRequest);
}

// ---- The saved layouts of the base

// Their versions go too, so that the next read does not trust an old copy.
static Task<> RemoveAllEditorBases(bool remote, bool preferences, CancellationToken token) {
    PlayerPrefsManager& prefs = *Holder::StoredPrefsManager;
    std::vector<std::string> keys;
    for (const std::string& name : BaseEditorHelper::GetLayoutKeys())
        keys.push_back(BaseEditorHelper::GetBaseEditorStateKey(name));
    // The remote keys are written one after another, each awaited, before anything local is
    // touched. If one of these calls throws, the local layouts and their versions stay.
    if (remote) {
        for (const std::string& key : keys)
            co_await Holder::TavikHolder->GetTavik().CreateOrUpdateKey<std::string>(key, std::nullopt, -1, token);
    }
    // The version goes in every mode, the layout itself only when preferences is set. After a
    // removal "only tavik" the local text is thus still there, but without a version.
    for (const std::string& key : keys) {
        if (preferences) prefs.DeleteKey(key);
        prefs.DeleteKey(TavikPrefsProvider::GetVersionKey(key));
    }
    zoLog::Info("DebugTool", "Editor Bases removed!");
}

void DebugTool::AddTavikMenu() {
    const auto add = [this](std::string label, bool remote, bool preferences) {
        // The token is asked for at the press, not when the menu is built.
        AddButton(DebugMenu::TavikMenu, std::move(label), [this, remote, preferences] {
            RemoveAllEditorBases(remote, preferences, ToolCancellationToken()).Forget();
        });
    };
    add("Remove all editor bases", /*remote=*/true, /*preferences=*/true);
    add("Remove all editor bases only tavik", /*remote=*/true, /*preferences=*/false);
    add("Remove all editor bases only prefs", /*remote=*/false, /*preferences=*/true);
    AddButton(DebugMenu::TavikMenu, "Remove migration version",
              [] { Holder::StoredPrefsManager->DeleteKey("migration_version"); });
}

// ---- Test groups

void DebugTool::AddAbTestsSection() {
    AddInput(DebugMenu::AbTestMenu, "Add debug key:", [this](const std::string& key) {
        if (key.empty()) return;
        Holder::AbTestHelper->AddDebugKey(key, /*isActive=*/true);
        AddABTestKeySection(key);
        RefreshForm();
    });
    AddButton(DebugMenu::AbTestMenu, "Reset all AB Keys to Config values", [this] {
        Holder::AbTestHelper->DeleteAllDebugKeys();
        RefreshForm();
    });
    for (const auto& [key, isActive] : Holder::AbTestHelper->DebugKeys()) AddABTestKeySection(key);
}

// The callbacks copy the key but refer to the two services, which must therefore outlive the form.
void DebugTool::AddABTestKeySection(const std::string& key) {
    const FirebaseWrapper& configuration = _services.Get<FirebaseWrapper>();
    AbTestHelper& groups = *Holder::AbTestHelper;
    _debugHelper.AddSection(key, DebugMenu::AbTestMenu, key);
    // The item is made before the button, whose callback needs it, but joins the section after it.
    // A click ignores the value it is given and stores the opposite of what HasKey says.
    const Ref<DebugItem> status = New<DebugItem>(
        "Current AB key status",
        [&groups, key](const Ref<DebugItem>&, const Value&) { groups.AddDebugKey(key, !groups.HasKey(key)); }, Value(),
        DebugItemType::checkbox, groups.HasKey(key));
    AddButton(key, Format("Set as Config status: {0}", configuration.RemoteConfigContainsKey(key)),
              [this, &configuration, &groups, key, status] {
                  groups.DeleteDebugKey(key);
                  // The check mark is the item's own copy of the state, so deleting the debug key
                  // would not change it.
                  status->CheckBoxValue = configuration.RemoteConfigContainsKey(key);
                  RefreshForm();
              });
    _debugHelper.AddElement(status, key);
}

} // namespace orvanta
