/*
 * Finds sprites through an index from lower-case name to place in the list, built at the first
 * lookup and then kept, so later changes to the list go unseen.
 */
#include "core/scene/ZoSpriteAtlas.h"

#include "engine/base/ClassInfo.h"
#include "engine/base/Error.h"
#include "engine/base/text/Strings.h"
#include "engine/scene/Fields.h"

namespace orvanta {

static const Registered<ZoSpriteAtlas> registered;

void ZoSpriteAtlas::Initialize() {
    if (!nameToIndex.empty()) {
        return;
    }
    for (size_t i = 0; i < sprites.size(); ++i) {
        // Empty slots are passed over. "Icon" and "icon" count as the same name.
        if (sprites[i] && !nameToIndex.emplace(Strings::Lower(sprites[i]->Name()), i).second) {
            throw ArgumentError("name", "two sprites of the atlas are called " + sprites[i]->Name());
        }
    }
}

Handle<Sprite> ZoSpriteAtlas::GetSprite(std::string_view name) {
    Initialize();
    const auto found = nameToIndex.find(Strings::Lower(name));
    return found != nameToIndex.end() ? sprites[found->second] : Handle<Sprite>();
}

} // namespace orvanta
