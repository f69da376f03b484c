#pragma once

#include "ui/boxes/UniversalContainerItemAnimationView.h"
#include "ui/mvvm/ViewModel.h"

namespace orvanta {

class UIUniversalBoxItemViewModel : public RefCounted { // a thing in a box, as a card of its deck
public:
    Property<std::optional<UniversalContainerItemParams>> OpenAnimationViewDataProperty;
    Property<bool> ItemActivity;

    void SetItemActivity(bool isActive) { ItemActivity.SetValue(isActive); }
    void SetOpenAnimationViewData(const UniversalContainerItemParams& animationParams) {
        OpenAnimationViewDataProperty.SetValue(animationParams);
    }
};

} // namespace orvanta
