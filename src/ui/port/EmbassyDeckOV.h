#pragma once

#include "engine/base/Event.h"
#include "engine/scene/Component.h"

namespace orvanta {

class UIDeck;
class ZoText;

class EmbassyDeck : public Component { // The port's window knows its sheet of the embassy by this.
public:
    virtual void Refresh() = 0;
    BOOST_DESCRIBE_CLASS(EmbassyDeck, (Component), (), (), ())
};

class EmbassyDeckOV : public EmbassyDeck { // It shows what the embassy offers for dark matter, and when that changes.
public:
    static inline Event<> OnRefreshEmbassyItemsClicked;

    Handle<ZoText> EmbassyDarkMatterCounter, DeduvaCounter, RefreshButtonText, NextItemsTitle, NextItemsCooldown;
    Handle<ZoText> BoughtOutLabel; // when nothing is offered
    Handle<UIDeck> EmbassyDeck;

    void OnEnable() override;
    void Refresh() override;
    void RefreshEmbassyItemsButtonClick();

private:
    void ShowAmounts();
    BOOST_DESCRIBE_CLASS(EmbassyDeckOV, (orvanta::EmbassyDeck),
                         (EmbassyDarkMatterCounter, DeduvaCounter, RefreshButtonText, NextItemsTitle, NextItemsCooldown,
                          BoughtOutLabel, EmbassyDeck, RefreshEmbassyItemsButtonClick),
                         (), ())
};

} // namespace orvanta
