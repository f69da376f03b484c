#pragma once

#include "engine/base/Ref.h"
#include "net/messages/SquadBadge.h"

namespace orvanta {

// A squad's badge, wherever a record has one. In JSON it is the SquadBadge itself.
class Badge : public RefCounted {
public:
    Badge() = default;
    explicit Badge(orvanta::SquadBadge squadBadge) : SquadBadge(std::move(squadBadge)) {}
    orvanta::SquadBadge SquadBadge;

    bool Equals(const Badge* other) const { return other && SquadBadge == other->SquadBadge; }
    static Ref<Badge> GetDefaultBage();
    static Ref<Badge> GetPirateBadge();
    static Ref<Badge> CreateCloneBage(const Badge& source); // without its decoration
};

void FromValue(const Value& from, Ref<Badge>& badge);
Value ToValue(const Ref<Badge>& badge);

} // namespace orvanta
