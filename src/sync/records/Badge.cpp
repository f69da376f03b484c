/*
 * Builds the preset badges and converts a Badge to and from the bare SquadBadge it wraps.
 */
#include "sync/records/Badge.h"

#include "config/ConfigConstants.h"

namespace orvanta {

Ref<Badge> Badge::GetDefaultBage() {
    auto badge = New<Badge>();
    badge->SquadBadge.ImageColor = ConfigConstants::badge_default_icon_color;
    badge->SquadBadge.Image = ConfigConstants::badge_default_icon_name;
    badge->SquadBadge.BackColor = ConfigConstants::badge_default_back_color;
    badge->SquadBadge.Back = ConfigConstants::badge_default_back_name;
    return badge;
}

Ref<Badge> Badge::GetPirateBadge() {
    auto badge = GetDefaultBage();
    badge->SquadBadge.Image = ConfigConstants::pirate_bage_icon_name;
    return badge;
}

// Changes only the new copy; the source keeps its decoration.
Ref<Badge> Badge::CreateCloneBage(const Badge& source) {
    auto badge = New<Badge>(source.SquadBadge);
    badge->SquadBadge.DecorColor = 0;
    badge->SquadBadge.Decor.reset();
    return badge;
}

void FromValue(const Value& from, Ref<Badge>& badge) {
    // A new object replaces the old one instead of being read into it, so other holders of the
    // former Ref keep their values.
    badge = New<Badge>();
    ReadFields(fields::DictionaryOf(from), badge->SquadBadge, KeyMatch::Exact);
}

Value ToValue(const Ref<Badge>& badge) {
    // A null badge becomes a default Value.
    return badge ? Value(WriteFields(badge->SquadBadge)) : Value();
}

} // namespace orvanta
