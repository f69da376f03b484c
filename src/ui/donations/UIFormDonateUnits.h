/*
 * Declares a form that offers kinds of units in answer to a chat message, and the cell that shows
 * one kind. The form keeps the units and a map from class to cell, so it can reach a single cell
 * later. A cell receives only its unit through Refresh; counts and permission travel through
 * public fields. Clicks leave the form as UI actions.
 */
#pragma once

#include "engine/base/OrderedMap.h"
#include "features/army/UnitDetails.h"
#include "sync/records/ChatMessage.h"
#include "ui/forms/UIForm.h"
#include "ui/scroll/UIScrollItem.h"

namespace orvanta {

class CanvasGroup;
class Image;
class ZO_Btn;
class ZoText;

class UIDonateUnitsItemWidget : public UIScrollItem { // a kind of unit that can be given
public:
    ~UIDonateUnitsItemWidget() override;
    void Refresh(const Ref<IScrollItemData>& data) override;
    // Reads the base's ScrollItemData on each call, so the cell has no second reference to keep in
    // step.
    Ref<UnitDetails> Unit() const { return As<UnitDetails>(ScrollItemData); }
    void SetupIcon(int32_t unitClass);
    void SetCanNotDonateReason(std::string_view reason);
    bool Locked() const { return _locked; }

    // The form sets these before each refresh.
    int32_t ClassId = 0, SpaceLeft = 0, OnlineUnitsInside = 0;
    bool CanDonate = false;

    Handle<SceneObject> IconContainer, UnitsInsideLayout;
    Handle<Image> Icon;
    Handle<ZoText> NameText, UnitsLeftSprite, LevelCounter, UnitsInsideCounter, CanNotDonateReson;
    Handle<CanvasGroup> GlobalCanvasGroup;
    Handle<ZO_Btn> OrderButton;
    float LockedAlphaValue = 0.5f;

private:
    void Lock(bool locked);

    bool _locked = false;
    BOOST_DESCRIBE_CLASS(UIDonateUnitsItemWidget, (UIScrollItem),
                         (IconContainer, UnitsInsideLayout, Icon, NameText, UnitsLeftSprite, LevelCounter,
                          UnitsInsideCounter, CanNotDonateReson, GlobalCanvasGroup, OrderButton, LockedAlphaValue),
                         (), ())
};

class UIFormDonateUnits : public UIForm { // all kinds of units, for a squad member who has asked for some
public:
    using Units = std::vector<Ref<UnitDetails>>;
    using Counts = OrderedMap<std::string, int32_t>; // by code

    ~UIFormDonateUnits() override;
    void OnEnable() override;
    void OnLateFrame() override;

    UIAction<> OnCloseClickedEvent;
    // Carries the unit itself, so a listener need not know the cell that was pressed.
    UIAction<Ref<UnitDetails>> OnDonateUnitClickedEvent;

    // Takes the units by value, so a caller can move its vector in; the counts are only borrowed.
    void UpdateUnitsInfo(Units unitsInfo, const Counts& onlineUnitsInside, const Ref<ChatMessage>& message);
    void Refresh(const Counts& unitsInside, const Ref<ChatMessage>& message);
    void RefreshOneUnit(const std::string& code, const Ref<ChatMessage>& message); // The player has more of it.

    Handle<UIDonateUnitsItemWidget> DonateUnitsPrefab;
    Handle<SceneObject> UnitsGroup;
    Handle<ZoText> DonateUnitsLabelSprite, DonateUnitsCounterSprite;

    void CloseClicked() { InvokeUIAction(OnCloseClickedEvent); }
    void OnDonateUnitClicked(Component* sender);

private:
    // The private helpers take the message by reference, so a caller must have a message that is
    // not null before it gets here.
    void SetupUnitsParameters(const Counts& unitsInside, const ChatMessage& message);
    UIDonateUnitsItemWidget& CellOf(const UnitDetails& unit);
    // Static, so it cannot reach the form's counts; they must come from elsewhere, such as the
    // cell's own fields.
    static void RefreshCell(UIDonateUnitsItemWidget& cell, const Ref<UnitDetails>& unit, const ChatMessage& message);
    void UpdateUnitsDonated(const ChatMessage& message);

    Units _unitsInfo;
    // Holds at most one cell per class. The key is the number, whereas Counts uses the string
    // code, so the two keys can't be exchanged.
    std::map<int32_t, Handle<UIDonateUnitsItemWidget>> _allDonateUnits; // by class
    BOOST_DESCRIBE_CLASS(UIFormDonateUnits, (UIForm),
                         (DonateUnitsPrefab, UnitsGroup, DonateUnitsLabelSprite, DonateUnitsCounterSprite, CloseClicked,
                          OnDonateUnitClicked),
                         (), ())
};

} // namespace orvanta
