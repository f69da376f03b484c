/*
 * Looks a cursor up by name in list order, so the first of two equal names wins, and case matters.
 */
#include "ui/motion/CursorsHolder.h"

#include "engine/scene/Fields.h"

namespace orvanta {

static const Registered<CursorsHolder> registered;

CursorsHolder::~CursorsHolder() = default;

Handle<Texture2D> CursorsHolder::GetCursorByName(std::string_view name) const {
    const auto found = std::ranges::find(Cursors, name, &CursorNamePair::Name);
    return found == Cursors.end() ? nullptr : found->Texture;
}

} // namespace orvanta
