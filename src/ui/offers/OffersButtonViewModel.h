/*
 * Feeds the offers button of the HUD with an icon, a countdown and an active flag copied from its
 * model. A click leaves through a static event, and the end of the countdown switches the button
 * off.
 */
#pragma once

#include "engine/base/Event.h"
#include "engine/base/Value.h"
#include "model/world/Label.h"
#include "ui/mvvm/Property.h"
#include "ui/mvvm/ViewModel.h"

namespace orvanta {

class OffersButtonModel : public RefCounted { // An empty one stands for no running offer.
public:
    std::string Icon;
    Label Cooldown;
    bool IsActive = false;
    BOOST_DESCRIBE_CLASS(OffersButtonModel, (), (Icon, Cooldown, IsActive), (), ())
};

class OffersButtonViewModel : public ViewModel<Ref<OffersButtonModel>> { // It stands behind the HUD's offers button.
public:
    // Being static, it serves listeners that hold no view model.
    inline static Event<> OffersButtonClicked;

    Property<std::string> Icon, CooldownText;
    Property<bool> IsActive;

    // Model must not be null here: no offer is told by an empty model.
    void UpdateStaticData() override {
        Icon.SetValue(Model->Icon);
        CooldownText.SetValue(Model->Cooldown.Text());
        IsActive.SetValue(Model->IsActive);
    }
    void OnOffersButtonClickedHandler() { OffersButtonClicked(); }
    // Only the properties change; the model keeps its values.
    void OnTimeBecameInThePast(const Value&) {
        CooldownText.SetValue("");
        IsActive.SetValue(false);
    }

    BOOST_DESCRIBE_CLASS(OffersButtonViewModel, (),
                         (Icon, CooldownText, IsActive, OnOffersButtonClickedHandler, OnTimeBecameInThePast), (), ())
};

} // namespace orvanta
