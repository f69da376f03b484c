/*
 * Declares a medal and the strip that holds several. The strip's slots are fixed by the list
 * Items, and Setup fills them from the front. A click on a medal is raised through a static event
 * that passes the widget itself, so a listener can read both its medal and its place on the
 * screen.
 */
#pragma once

#include "engine/base/Ref.h"
#include "features/profile/UserProfileData.h"
#include "ui/scroll/UIScrollItem.h"

namespace orvanta {

class Image;
class ZoFontStyle;
class ZoText;

class UISquadTournamentMedalWidget : public UIScrollItem { // one medal of a profile
public:
    inline static Event<UISquadTournamentMedalWidget&> OnClickedEvent;

    Handle<Image> Background, Icon;
    Handle<ZoText> XCount, CenterIconCounter, LowerIconCounter, BottomCounter;
    Handle<RectTransform> PopupMarker;
    // While this is false, Refresh leaves the style of the lower counter alone and both styles
    // below go unused.
    bool TournamentSupported = false;
    Handle<ZoFontStyle> DefaultCounterStyle, TournamentCounterStyle;

    void Refresh(const Ref<IScrollItemData>& data) override;
    // The result can be null, so callers must test it, as Refresh does.
    Ref<ProfileMedal> Data() const { return As<ProfileMedal>(ScrollItemData); }
    void OnClicked() { OnClickedEvent(*this); }

    BOOST_DESCRIBE_CLASS(UISquadTournamentMedalWidget, (UIScrollItem),
                         (Background, Icon, XCount, CenterIconCounter, LowerIconCounter, BottomCounter, PopupMarker,
                          TournamentSupported, DefaultCounterStyle, TournamentCounterStyle, OnClicked),
                         (), ())
};

class UISquadTournamentWidget : public UIBase { // a strip of medals; what has no slot is not shown
public:
    Handle<Image> Background;
    std::vector<Handle<UISquadTournamentMedalWidget>> Items;

    void Setup(const std::vector<Ref<ProfileMedal>>& medals);

    BOOST_DESCRIBE_CLASS(UISquadTournamentWidget, (UIBase), (Background, Items), (), ())
};

} // namespace orvanta
