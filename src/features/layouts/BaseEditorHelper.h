#pragma once

#include "engine/base/Ref.h"
#include "engine/base/tasks/Cancellation.h"
#include "engine/base/tasks/Task.h"
#include "features/layouts/SaveData.h"

namespace orvanta {

class ActionBase;
class MapView;
class Texture2D;

enum class StateCopyingResult : int32_t {
    success,
    failed,
    nothingToChange,
    toStateIsActiveFromStateIsNotValid,
    toStateIsActiveForWarAndCantEdit,
    toStateIsActiveForWarFromStateIsNotValid,
    FromStateIsEmpty
};

// It keeps the player's layouts, three for the home base and three for the war base, in the remote store.
class BaseEditorHelper {
public:
    using Moves = OrderedMap<int32_t, OrderedMap<std::string, int32_t>>;
    struct Slot { // This is a layout with the base that it belongs to.
        Ref<SaveData> Layout;
        bool SquadWar = false;
        int32_t LastIdOfBase = 0;
    };
    static constexpr int32_t BaseScreenshotWidth = 242, BaseScreenshotHeight = 232, SlotsOfBase = 3;

    // The store
    static std::vector<std::string> GetLayoutKeys();
    static std::string GetBaseEditorStateKey(std::string_view key) { return "base_editor_state" + std::string(key); }
    static Task<> UpdateLocalKeys(CancellationToken token);
    static Ref<SaveData> GetSavedLayoutState(std::string_view key, int32_t lastIdOfBase);
    static Task<bool> SaveState(Ref<SaveData> layout, CancellationToken token); // It tells whether the store took it.
    static Task<bool> ResetSavedState(std::string key, CancellationToken token);

    // The live base
    static Dictionary* GetMapDataFromModel(bool squadWar);
    static Ref<SaveData> GetActiveStateFromModel(bool squadWar);
    static std::vector<std::string> GetAllowedProps(bool squadWar); // A layout keeps these values beside the place.
    static Ref<Dictionary> GetDataForSave(const Dictionary* object, bool deleted, bool squadWar);
    static void FixState(SaveData& layout, bool squadWar); // It fits the layout to the objects that the base has now.
    static Ref<ActionBase> GetBaseEditAction(const Moves& changes, bool squadWar);
    static bool Apply(const Moves& changes, bool squadWar); // It tells whether the base takes them.

    // From slot to slot
    static bool IsWarBaseLocked();
    static StateCopyingResult ValidateCopying(const SaveData& from, const Slot& to);
    static Task<StateCopyingResult> CopyState(Slot from, Slot to, CancellationToken token);
    static Task<StateCopyingResult> SetActive(Ref<SaveData> current, Slot next, CancellationToken token);

    static Handle<Texture2D> MakeBaseScreenshot(SaveData& layout, MapView& view); // The caller destroys it.
    static std::optional<Bytes> PictureOf(const SaveData& layout);
};

} // namespace orvanta
