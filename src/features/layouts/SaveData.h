#pragma once

#include "engine/base/Value.h"
#include "ui/layouts/LayoutState.h"

namespace orvanta {

class SaveData : public RefCounted { // This is one saved layout of the base.
public:
    Ref<Dictionary> Map; // It holds a place for each object's id. The active layout has none: it is the base itself.
    std::string MapStr;
    int32_t LastId = 0; // The base had no higher id when the layout was made.
    bool HasRemovedItems = true, IsActive = false;
    std::string Key;
    LayoutState State = LayoutState::Empty;
    std::string Screenshot; // It is a JPEG file, as a JSON text of Base64.

    void SetMap(Ref<Dictionary> map);           // It sets the text too.
    void TakeArrangement(const SaveData& from); // It keeps its key and picture.
};

} // namespace orvanta
