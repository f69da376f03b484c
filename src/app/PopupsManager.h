#pragma once

#include "engine/base/Event.h"
#include "engine/base/Task.h"

namespace orvanta {

class Errors;
class PopupParameters;

class PopupsManager {
public:
    inline static Event<> MainPopupToolDestroyed;
    Task<> ShowPopups(std::vector<Ref<PopupParameters>> popups); // one after the other
    void ShowHouston(const std::vector<Ref<Errors>>& errors);    // the screen of connection errors
    void DestroyMainPopupTool();
    bool RestartAppPopupIsActive() const;
};

} // namespace orvanta
