/*
 * A parent writes entries into a section with Refresh, and the section answers through static
 * events that carry the entry touched. The title is set apart from that, in OnStart. The heroes
 * are nested one level deeper than the rest: their view makes a line for each hero, and the line
 * makes the skins and raises the event itself.
 */
#pragma once
// Sections of a profile. Each has its title, makes a widget for every entry from its template, and tells what is
// touched.

#include "features/profile/ProfileArmyData.h"
#include "ui/scroll/UIScrollItem.h"

namespace orvanta {

class Image;
class UIArmyUnitProfileItem;
class UIDroneProfileItem;
class UIHeroSkinItemWidget;
class ZoText;

class UserProfileView : public Component {
public:
    using Army = std::vector<Ref<ProfileArmyData>>;
    Handle<ZoText> title;

protected:
    void ShowTitle(std::string_view text);

private:
    BOOST_DESCRIBE_CLASS(UserProfileView, (Component), (title), (), ())
};

class UserProfileArmyView : public UserProfileView {
public:
    // Static, so one listener hears every view of this kind and is not told which view it was.
    static inline Event<const Ref<ProfileArmyData>&> UnitClicked;
    // Only this section takes its title from a field; the others have fixed texts.
    std::string titleKey;
    Handle<UIArmyUnitProfileItem> unitWidget;

    void OnStart() override;
    void Refresh(const Army& units);
    void UnitClick(Component* widget);

private:
    // Grows to the longest list shown and is never cut, so its size is not the number of units in
    // view.
    std::vector<UIArmyUnitProfileItem*> _units;
    BOOST_DESCRIBE_CLASS(UserProfileArmyView, (UserProfileView), (titleKey, unitWidget, UnitClick), (), ())
};

class UserProfileDronesView : public UserProfileView {
public:
    static inline Event<const Ref<ProfileArmyData>&> DroneClicked;
    Handle<UIDroneProfileItem> droneWidget;

    void OnStart() override;
    void Refresh(const Army& drones);
    void DroneClick(Component* widget);

private:
    std::vector<UIDroneProfileItem*> _drones;
    BOOST_DESCRIBE_CLASS(UserProfileDronesView, (UserProfileView), (droneWidget, DroneClick), (), ())
};

// Not a UserProfileView, as it has no title; it is the template that UserProfileHeroesView copies.
class UserProfileHeroLine : public Component { // a hero, and the looks that there are for him
public:
    static inline Event<const Ref<ProfileArmyData>&, int32_t> HeroSkinClicked; // the look's class; 0: his own
    Handle<Image> heroIcon;
    Handle<ZoText> heroLevel;
    Handle<UIHeroSkinItemWidget> skinWidget;
    // Set by the heroes view and not by the line, which does not know whether it is the first.
    Handle<SceneObject> separator;

    void Refresh(const Ref<ProfileArmyData>& hero);
    void HeroDefaultSkinClick() { HeroSkinClicked(_hero, 0); }
    void HeroSkinClick(Component* widget);

private:
    // Goes out with each click event; empty until the first Refresh.
    Ref<ProfileArmyData> _hero;
    std::vector<UIHeroSkinItemWidget*> _skins;
    BOOST_DESCRIBE_CLASS(UserProfileHeroLine, (Component),
                         (heroIcon, heroLevel, skinWidget, separator, HeroDefaultSkinClick, HeroSkinClick), (), ())
};

class UserProfileHeroesView : public UserProfileView {
public:
    Handle<UserProfileHeroLine> heroLine;
    void OnStart() override;
    void Refresh(const Army& heroes);

private:
    std::vector<UserProfileHeroLine*> _lines;
    BOOST_DESCRIBE_CLASS(UserProfileHeroesView, (UserProfileView), (heroLine), (), ())
};

class UserProfileShipsView : public UserProfileView {
public:
    static inline Event<const Ref<ProfileArmyData>&, int32_t> ShipSkinClicked; // the look's class; 0: its own
    // Shows the ship itself, while skinWidget is the template for the entries in its Skins.
    Handle<UIArmyUnitProfileItem> defaultSkinWidget;
    Handle<UIHeroSkinItemWidget> skinWidget;

    void OnStart() override;
    void Refresh(const Army& ships); // of which the first is shown
    void ShipDefaultSkinClick() { ShipSkinClicked(_ship, 0); }
    void ShipSkinClick(Component* widget);

private:
    // The ship that click events name, from the last Refresh that had one.
    Ref<ProfileArmyData> _ship;
    std::vector<UIHeroSkinItemWidget*> _skins;
    BOOST_DESCRIBE_CLASS(UserProfileShipsView, (UserProfileView),
                         (defaultSkinWidget, skinWidget, ShipDefaultSkinClick, ShipSkinClick), (), ())
};

} // namespace orvanta
