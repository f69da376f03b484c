#pragma once

#include "engine/base/Event.h"
#include "engine/base/Task.h"

namespace orvanta {

class PopupParameters;

class PopupsManager {
public:
    inline static Event<> MainPopupToolDestroyed;
    Task<> ShowPopups(std::vector<Ref<PopupParameters>> popups); // one after the other
    void DestroyMainPopupTool();
    bool RestartAppPopupIsActive() const;
};

} // namespace orvanta
