#pragma once

#include "engine/base/Ref.h"
#include "engine/base/tasks/Cancellation.h"
#include "engine/base/tasks/Task.h"
#include "features/layouts/SaveData.h"

namespace orvanta {

class ActionBase;
class MapView;
class SelectionData;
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

// Keeps the player's layouts, three for the home base and three for the war base, in the remote store. Callers tell
// the highest object ids of both bases: an older layout lacks what was built since.
class BaseEditorHelper {
public:
    using Moves = OrderedMap<int32_t, OrderedMap<std::string, int32_t>>;
    static constexpr int32_t BaseScreenshotWidth = 242, BaseScreenshotHeight = 232;

    // The store. Writing tells whether the store took it.
    static std::vector<std::string> GetLayoutKeys();
    static std::string GetBaseEditorStateKey(std::string_view key) { return "base_editor_state" + std::string(key); }
    static int32_t GetBaseEditorStateKeyVersion(std::string_view key); // -1: there is no local copy
    static bool HasSavedState(std::string_view key);
    static Ref<SaveData> GetBaseEditState(std::string_view key); // none when it cannot be read
    static Ref<Dictionary> GetBaseEditStateMap(std::string_view key);
    static Ref<Dictionary> GetDeserializedMapOfState(const SaveData& layout);
    static Ref<SaveData> GetSavedLayoutState(std::string_view key, int32_t lastIdBuilder, int32_t lastIdSquadWar,
                                             bool squadWar);
    static Task<bool> SaveStateMapStringified(std::string key, std::string map, int32_t lastId, bool isActive,
                                              bool hasRemovedItems, std::string screenshot, CancellationToken token);
    static Task<bool> SaveState(std::string key, const Ref<Dictionary>& map, int32_t lastId, bool isActive,
                                bool hasRemovedItems, std::string screenshot, CancellationToken token);
    static Task<bool> SaveStateBySaveData(const SaveData& layout, CancellationToken token);
    static Task<bool> ResetSavedState(std::string key, CancellationToken token);

    // The live base
    static Dictionary* GetWorld(bool squadWar); // none: there is no war
    static std::string_view GetWorldMapKey(bool squadWar);
    static Dictionary* GetMapDataFromModel(std::string_view section, bool squadWar);
    static Ref<SaveData> GetActiveStateFromModel(std::string_view section, bool squadWar);
    // Which slot stands for the base when none says so, as after an interrupted change.
    static Ref<SaveData> FindLive(const std::vector<Ref<SaveData>>& slots, bool squadWar);
    static bool ChecksAllowedProps(bool squadWar); // whether a layout keeps some values beside the place
    static std::vector<std::string> GetAllowedProps();
    static Ref<Dictionary> GetDataForSave(const Dictionary* object, bool deleted, bool checkAllowedProps);
    static void FixState(SaveData& layout, bool squadWar); // fits the layout to the objects that the base has now
    static Ref<ActionBase> GetBaseEditAction(const Moves& changes, bool squadWar);
    static bool Apply(const Moves& changes, bool squadWar); // whether the base takes them

    // From slot to slot
    static bool IsWarBaseLocked();
    static StateCopyingResult ValidateCopying(const SaveData& from, const SaveData& to, bool toSquadWar,
                                              int32_t lastIdBuilder, int32_t lastIdSquadWar);
    static Task<StateCopyingResult> CopyState(Ref<SaveData> from, Ref<SaveData> to, bool fromSquadWar, bool toSquadWar,
                                              int32_t lastIdBuilder, int32_t lastIdSquadWar, CancellationToken token);
    static Task<StateCopyingResult> SetActive(Ref<SaveData> current, Ref<SaveData> next, bool squadWar,
                                              CancellationToken token);
    static Task<bool> SaveToActiveBase(Ref<SaveData> from, Ref<SaveData> to, bool toSquadWar, CancellationToken token);

    // The picture. The caller destroys it; `layout` keeps it as a text.
    static Handle<Texture2D> MakeBaseScreenshot(SaveData* layout, MapView& view);
    static std::optional<Bytes> PictureOf(const SaveData& layout);

private:
    static void SwitchOffUnactiveForScreenshotObjects(MapView& view, std::vector<Handle<SceneObject>>& objects);
    static void SwitchOnUnactiveForScreenshotObjects(std::vector<Handle<SceneObject>>& objects);
    static void SwitchOffMapBorder(MapView& view);
    static Ref<SelectionData> HideSelectionVisibilityBeforeBaseScreenshot();
    static void RestoreSelectionVisibilityAfterBaseScreenshot(const Ref<SelectionData>& selection);
};

} // namespace orvanta
