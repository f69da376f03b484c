/*
 * Fills the sections of a profile from lists of army entries and turns clicks into events. Each
 * Refresh goes through ShowEach, which keeps one widget for each entry, and the click methods
 * search upwards from the touched part to the widget that holds the data.
 */
#include "ui/profile/UserProfileViews.h"

#include "config/texts/UIFormUserProfileConstants.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Image.h"
#include "localisation/L10N.h"
#include "ui/army/UIAvailableTechnologyWidget.h"
#include "ui/drones/UIDroneProfileItem.h"
#include "ui/forms/FormUtility.h"
#include "ui/forms/Shown.h"
#include "ui/skins/UIHeroSkinItemWidget.h"
#include "ui/text/ZoText.h"

namespace orvanta {

using Texts = GlobalConstants::UIFormUserProfileConstants;

static const Registered<UserProfileView> view;
static const Registered<UserProfileArmyView> army;
static const Registered<UserProfileDronesView> drones;
static const Registered<UserProfileHeroLine> heroLines;
static const Registered<UserProfileHeroesView> heroes;
static const Registered<UserProfileShipsView> ships;

void UserProfileView::ShowTitle(std::string_view text) {
    ShowText(title, text);
}

// Widgets are kept, and those that are not needed now are hidden.
template <class Widget, class Entries, class Show>
static void ShowEach(std::vector<Widget*>& widgets, const Handle<Widget>& source, Component& parent,
                     const Entries& entries, Show show) {
    // Without a template nothing is made and the kept widgets are not touched.
    if (!source) return;
    while (widgets.size() < entries.size()) widgets.push_back(SceneObject::Instantiate(*source, parent.GetTransform()));
    // The pool is at least as long as the entries by now. After 3 entries, a list of 1 hides two
    // widgets, and a list of 4 then makes just one more.
    for (size_t i = 0; i < widgets.size(); ++i) {
        widgets[i]->GetSceneObject().SetActive(i < entries.size());
        if (i < entries.size()) show(*widgets[i], entries[i]);
    }
}

static const auto refresh = [](UIScrollItem& widget, const Ref<IScrollItemData>& entry) { widget.RefreshBase(entry); };

// The click may come from a part inside the widget, so the widget is looked for from there
// upwards; null means that there is none, and the callers then raise no event.
template <class Widget> static Widget* Touched(Component* part) {
    return part->GetSceneObject().GetComponentAbove<Widget>();
}

void UserProfileArmyView::OnStart() {
    // A key without a translation is shown as it is.
    ShowTitle(L10N::GetLocalizedOrInputValue(titleKey));
}

void UserProfileArmyView::Refresh(const Army& units) {
    ShowEach(_units, unitWidget, *this, units, refresh);
}

void UserProfileArmyView::UnitClick(Component* widget) {
    if (const auto* unit = Touched<UIArmyUnitProfileItem>(widget)) UnitClicked(unit->Data);
}

void UserProfileDronesView::OnStart() {
    ShowTitle(Texts::DronesLevelLabelText);
}

void UserProfileDronesView::Refresh(const Army& drones) {
    ShowEach(_drones, droneWidget, *this, drones, refresh);
}

void UserProfileDronesView::DroneClick(Component* widget) {
    if (const auto* drone = Touched<UIDroneProfileItem>(widget)) DroneClicked(drone->Data);
}

void UserProfileHeroLine::Refresh(const Ref<ProfileArmyData>& hero) {
    // Kept for the clicks, which come later and must name the hero along with the skin.
    _hero = hero;
    // The class number is the sprite's name: class 6000 asks for "6000".
    FormUtility::SetImageFromAtlas(heroIcon.Get(), std::to_string(hero->ClassId));
    ShowText(heroLevel, std::to_string(hero->Level));
    ShowEach(_skins, skinWidget, *this, hero->Skins, refresh);
}

void UserProfileHeroLine::HeroSkinClick(Component* widget) {
    if (const auto* skin = Touched<UIHeroSkinItemWidget>(widget)) HeroSkinClicked(_hero, skin->ClassId());
}

void UserProfileHeroesView::OnStart() {
    ShowTitle(Texts::HeroLevelLabelText);
}

void UserProfileHeroesView::Refresh(const Army& heroes) {
    ShowEach(_lines, heroLine, *this, heroes, [&](UserProfileHeroLine& line, const Ref<ProfileArmyData>& hero) {
        line.Refresh(hero);
        // The separator stands above a line, so the first has none. ShowEach fills _lines before
        // it calls this, so front() is there.
        SetShown(line.separator, &line != _lines.front());
    });
}

void UserProfileShipsView::OnStart() {
    ShowTitle(Texts::ShipLevelLabelText);
}

void UserProfileShipsView::Refresh(const Army& ships) {
    // front() needs an entry; with none, the ship and widgets from before remain.
    if (ships.empty()) return;
    _ship = ships.front();
    if (defaultSkinWidget) defaultSkinWidget->RefreshBase(_ship);
    ShowEach(_skins, skinWidget, *this, _ship->Skins, refresh);
}

void UserProfileShipsView::ShipSkinClick(Component* widget) {
    if (const auto* skin = Touched<UIHeroSkinItemWidget>(widget)) ShipSkinClicked(_ship, skin->ClassId());
}

} // namespace orvanta
