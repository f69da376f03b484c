#pragma once

#include "engine/base/Value.h"
#include "ui/layouts/LayoutState.h"

namespace orvanta {

// The slots that hold saved layouts. Their names are part of what the store calls them.
enum class BuilderLayoutKey : int32_t { Builder1 = 0, Builder2 = 1, Builder3 = 2 }; // of the home base
BOOST_DESCRIBE_ENUM(BuilderLayoutKey, Builder1, Builder2, Builder3)
enum class SquadWarLayoutKey : int32_t { SquadWar1 = 0, SquadWar2 = 1, SquadWar3 = 2 }; // of the war base
BOOST_DESCRIBE_ENUM(SquadWarLayoutKey, SquadWar1, SquadWar2, SquadWar3)

class SaveData : public RefCounted { // one saved layout of the base
public:
    static Ref<SaveData> CreateEmpty(std::string_view key);
    void CopyValues(const SaveData& from);

    Ref<Dictionary> Map; // the places by object id; none for the active layout, which is the base itself
    std::string MapStr;
    int32_t LastId = 0; // the highest id in the base when the layout was made
    bool HasRemovedItems = false, IsActive = false;
    std::string Key;
    LayoutState State = LayoutState::Empty;
    std::string Screenshot; // a JPEG file, as a JSON text of Base64

    void SetMap(Ref<Dictionary> map); // and the text
};

using BuilderLayouts = std::map<BuilderLayoutKey, Ref<SaveData>>;
using SquadWarLayouts = std::map<SquadWarLayoutKey, Ref<SaveData>>;

} // namespace orvanta
