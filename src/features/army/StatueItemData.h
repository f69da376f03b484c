#pragma once

#include "core/collections/IScrollItemData.h"
#include "engine/scene/Fwd.h"
#include "model/world/CrystalCost.h"

namespace orvanta {

class SceneObject;

enum class StatueType : int32_t { None = 0, Entity = 5000, Impulse = 5100, Spirit = 5200, Shadow = 5300 }; // class ids
BOOST_DESCRIBE_ENUM(StatueType, None, Entity, Impulse, Spirit, Shadow)

class StatueItemData : public RefCounted, public IScrollItemData { // one statue of the catalogue
public:
    std::string Name() const override { return {}; }

    bool Locked = false; // the tech lab cannot begin it now
    int32_t ItemCode = 0, ClassId = 0;
    std::string ItemName;
    int32_t BuildTime = 0;                 // seconds
    Handle<SceneObject> ItemObject;        // the form loads this model
    Ref<CrystalCost> Cost, ReclaimCrystal; // what it costs, and what taking it down gives back
    StatueType Type{};
    std::string LockedTextBlue, LockedTextWhite, BuffText, ShortBuffText;
    int32_t BuffCode = 0, BuffValue = 0;
};

} // namespace orvanta
